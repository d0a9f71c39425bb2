/*
 * Declares the message pages. A notification is found by category and id together, while the list
 * takes its category from the path and an optional interaction type from the query.
 */
import { query, segment } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

export const MessageRoute = typedRoute('/message');
export const MessageNotificationListRoute = typedRoute('/message/notifications/:category', {
  category: segment(),
  interactionType: query('interaction-type'),
});
export const MessageNotificationDetailRoute = typedRoute('/message/notifications/:category/:notificationId', {
  category: segment(),
  notificationId: segment(),
});
