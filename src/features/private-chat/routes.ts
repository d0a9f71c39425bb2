import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { PrivateChatRoute, PrivateChatSettingsRoute } from '@/shared/routes/private-chat-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(PrivateChatRoute, placeholder('私信', 'Private chat')),
  pageRoute(PrivateChatSettingsRoute, placeholder('聊天设置', 'Chat settings')),
];
