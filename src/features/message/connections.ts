/*
 * Answers the port for the message centre's unread count with the notifications' own provider,
 * whose module is imported dynamically.
 */
import { messageCenterUnreadCountProvider } from '@/shared/ports/message';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    messageCenterUnreadCountProvider,
    () => import('@/shared/notifications/app-notification-overview-controller'),
    ({ unreadNotificationsProvider }, ref) => ref.watch(unreadNotificationsProvider),
  ),
];
