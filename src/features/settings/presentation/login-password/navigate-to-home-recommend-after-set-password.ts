/*
 * Ends the setting of a login password: it marks the password as configured, asks the home portal
 * for a sub-tab and goes to the home route. The sub-tab is requested before the navigation, and
 * the toast waits one frame after it.
 */
import { nextFrame } from '@/core/async/after-frame';
import type { Container } from '@/core/state/container';
import { goRouterProvider } from '@/router/go-router-provider';
import { HomeRoute } from '@/shared/routes/home-routes';
import { homePortalSubTabRequestProvider } from '@/shared/shell/home-portal-sub-tab-request';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { loginPasswordConfiguredProvider } from './login-password-configured';

const RECOMMEND = 0;

/** The password counts. What is left to do outlives the page on which it was set. */
export async function navigateToHomeRecommendAfterSetPassword(
  container: Container,
  message: string,
): Promise<void> {
  await container.handle(loginPasswordConfiguredProvider).markConfigured();
  container.handle(homePortalSubTabRequestProvider).request(RECOMMEND);
  container.handle(goRouterProvider).go(HomeRoute.to({}));
  await nextFrame();
  // The caller's page has been left by now, so null stands where other callers pass their screen.
  MvToast.show(null, message, { type: 'success' });
}
