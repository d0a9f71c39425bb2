import { useListen } from '@/core/state/react-binding';
import { unreadNotificationsProvider } from './app-notification-overview-controller';

/** For a page on which something is waited for: what the user has just been told may be how it has ended. */
export function useWhenNotified(act: () => void): void {
  useListen(unreadNotificationsProvider, (count, before = 0) => {
    if (count > before) act();
  });
}
