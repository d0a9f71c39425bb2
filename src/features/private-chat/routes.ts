/*
 * Ties the two private chat routes to their pages. Each page is imported inside a function, so its
 * module loads when that function is called, not with this list.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { PrivateChatRoute, PrivateChatSettingsRoute } from '@/shared/routes/private-chat-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(PrivateChatRoute, () =>
    import('./presentation/chat/private-chat-page').then((m) => m.PrivateChatPage),
  ),
  pageRoute(PrivateChatSettingsRoute, () =>
    import('./presentation/settings/private-chat-settings-page').then((m) => m.PrivateChatSettingsPage),
  ),
];
