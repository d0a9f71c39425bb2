import { fetchSurely } from '@/core/async/fetch-surely';
import type { PageStack } from '@/router/page-stack';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imServiceProvider } from '@/shared/im/im-service';

const CREATED = ['appNotificationCreated', 'APP_NOTIFICATION_CREATED'];
const READ = 'appNotificationsRead';
const LISTENER = 'notification_signals';

/**
 * The service says so when it has something new for the user, or when they have read it on another phone. Nobody else's
 * commands are heard. What it said while there was no line is asked for.
 */
export function start({ container }: PageStack): void {
  const im = container.read(imServiceProvider);
  const source = async () => {
    const userId = container.read(currentUserIdProvider);
    if (userId === null) return null;
    const code = await fetchSurely(() => import('@/shared/notifications/in-app-notification-source'));
    const isSame = userId === container.read(currentUserIdProvider);
    return isSame ? container.read(code.inAppNotificationSourceProvider) : null;
  };
  im.addCommandListener(LISTENER, async (command) => {
    if (CREATED.includes(command.cmd.trim())) await (await source())?.hear(command);
    if (command.cmd === READ) (await source())?.countAgain();
  });
  im.addConnectionStatusListener(LISTENER, async (status) => {
    if (status === 'connected') (await source())?.countAgain();
  });
}
