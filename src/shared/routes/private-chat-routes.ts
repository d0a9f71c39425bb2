/*
 * Declares a private chat and its settings. Both need the other user's id; the channel's id and
 * type are optional and accepted in two spellings.
 */
import { needed, query, queryInteger } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

export const PrivateChatRoute = typedRoute('/private_chat', {
  targetUserId: needed('target-user-id'),
  channelId: { ...query('channel-id'), readFrom: ['channel-id', 'channelId'] },
  channelType: { ...queryInteger('channel-type'), readFrom: ['channel-type', 'channelType'] },
});
export const PrivateChatSettingsRoute = typedRoute('/private_chat/settings', {
  targetUserId: needed('target-user-id'),
});
