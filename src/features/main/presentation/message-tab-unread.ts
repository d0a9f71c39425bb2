import { provide } from '@/core/state/provider';
import { messageCenterUnreadCountProvider } from '@/shared/ports/message';
import { privateChatEnabledProvider, privateChatUnreadCountProvider } from '@/shared/ports/private-chat';

/** The number on the Message tab. Chats count only while the service has them switched on. */
export const messageTabUnreadProvider = provide<number>('messageTabUnreadProvider', (ref) => {
  const chats = ref.watch(privateChatEnabledProvider) ? ref.watch(privateChatUnreadCountProvider) : 0;
  return ref.watch(messageCenterUnreadCountProvider) + chats;
});
