import type { ScreenContext } from '@/router/screen-context';
import { AppRouteFacade } from '../navigation/app-route-facade';
import { currentUserIdProvider } from '../providers/current-user-id';

export const isGuest = (screen: ScreenContext) => screen.container.read(currentUserIdProvider) === null;

/** Leads a guest to the login page. Answers whether somebody is signed in then and the screen still there. */
export async function ensureCommunityLogin(screen: ScreenContext): Promise<boolean> {
  if (isGuest(screen)) await AppRouteFacade.pushLogin(screen);
  return !isGuest(screen) && screen.isShown;
}
