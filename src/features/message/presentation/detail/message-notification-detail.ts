/*
 * Loads one notification by its id and, once the service has answered, has the overview fetched
 * anew so that its counts can follow.
 */
import { provideAsyncFamily } from '@/core/state/provider';
import { appNotificationOverviewControllerProvider } from '@/shared/notifications/app-notification-overview-controller';
import { appNotificationRepositoryProvider } from '@/shared/notifications/app-notification-repository';

/** One notification with all that it says. Whoever opens it has read it. */
export const messageNotificationDetailControllerProvider = provideAsyncFamily(
  'messageNotificationDetailControllerProvider',
  async ({ container }, notificationId: string) => {
    const detail = await container
      .read(appNotificationRepositoryProvider)
      .getNotificationDetail(notificationId);
    // Reached only when the detail has arrived, as a failed load throws before it. Not awaited, so
    // the page needn't wait for the counts.
    void container.handle(appNotificationOverviewControllerProvider).refreshSilently({ force: true });
    return detail;
  },
  { of: 'account' },
);
