import { fetchSurely } from '@/core/async/fetch-surely';
import type { PageStack } from '@/router/page-stack';
import { inAppNotificationCenterProvider } from '@/shared/notifications/in-app-notification-center';

/** Notifications slide in over every page. The code for it comes with the first. */
export function start(stack: PageStack): void {
  const { container } = stack;
  const stop = container.listen(inAppNotificationCenterProvider, async (events) => {
    if (events.length === 0) return;
    stop();
    const code = await fetchSurely(() => import('./in-app-notifications/show-notifications'));
    code.showNotifications(stack);
  });
}
