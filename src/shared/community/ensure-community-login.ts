import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '../account/current-user-id';
import { AppRouteFacade } from '../navigation/app-route-facade';

export const isGuest = (screen: ScreenContext) => screen.container.read(currentUserIdProvider) === null;

/** Leads a guest to the login page. Answers whether somebody is signed in then and the screen still there. */
export async function ensureCommunityLogin(screen: ScreenContext): Promise<boolean> {
  if (isGuest(screen)) await AppRouteFacade.pushLogin(screen);
  return !isGuest(screen) && screen.isShown;
}
