/*
 * Ties three message routes to their page components, each behind a dynamic import, so that
 * loading this table doesn't load the pages. The message page takes tab 2, and only the detail
 * page has a redirect, the default one of `AuthRequiredMixin`.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  MessageNotificationDetailRoute,
  MessageNotificationListRoute,
  MessageRoute,
} from '@/shared/routes/message-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MessageRoute, () => import('./presentation/messages/message-page').then((m) => m.MessagePage), {
    tab: 2,
  }),
  pageRoute(MessageNotificationListRoute, () =>
    import('./presentation/notifications/message-notification-list-page').then(
      (m) => m.MessageNotificationListPage,
    ),
  ),
  pageRoute(
    MessageNotificationDetailRoute,
    () =>
      import('./presentation/detail/message-notification-detail-page').then(
        (m) => m.MessageNotificationDetailPage,
      ),
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
];
