import type { ScreenContext } from '@/router/screen-context';
import { AppRouteFacade } from '../navigation/app-route-facade';
import { currentUserIdProvider } from '../providers/current-user-id';

/** Leads a guest to the login page. Answers whether somebody is signed in then and the screen still there. */
export async function ensureCommunityLogin(screen: ScreenContext): Promise<boolean> {
  const isSignedIn = () => screen.container.read(currentUserIdProvider) !== null;
  if (!isSignedIn()) await AppRouteFacade.pushLogin(screen);
  return isSignedIn() && screen.isShown;
}
