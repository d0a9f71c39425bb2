import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  MessageNotificationDetailRoute,
  MessageNotificationListRoute,
  MessageRoute,
} from '@/shared/routes/message-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MessageRoute, () => import('./presentation/messages/message-page').then((m) => m.MessagePage), {
    tab: 2,
  }),
  pageRoute(MessageNotificationListRoute, placeholder('通知', 'Notifications')),
  pageRoute(MessageNotificationDetailRoute, placeholder('通知详情', 'Notification')),
];
