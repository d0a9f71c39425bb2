import type { ScreenContext } from '@/router/screen-context';
import { HomeRoute } from '@/shared/routes/home-routes';
import { safeRedirect } from '../../domain/login-redirect';

/** Somebody is signed in: back to where they came from, or on to where they wanted to go, with home beneath. */
export function finishLogin(screen: ScreenContext, redirectTo: string | undefined): void {
  const { navigator } = screen;
  const target = safeRedirect(redirectTo);
  const home = HomeRoute.to({});
  if (!target && screen.canPop) screen.close(true);
  else if (!target || target === HomeRoute.pattern) navigator.go(home);
  else void navigator.goThenPush(home, target);
}
