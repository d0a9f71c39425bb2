/*
 * Answers three shared ports with this feature's code, named through dynamic imports so that it
 * loads apart from this list. The session list and the unread count share one loader. The count
 * leaves out muted chats, so 2 unread and 3 muted ones give 2, and it is 0 without data.
 */
import { answer } from '@/shared/ports/port';
import {
  privateChatEnabledProvider,
  privateChatSessionsProvider,
  privateChatUnreadCountProvider,
} from '@/shared/ports/private-chat';

const sessions = () => import('./presentation/sessions/private-chat-sessions');

export const connections = [
  answer(
    privateChatEnabledProvider,
    () => import('./data/private-chat-switch'),
    ({ privateChatUiEnabledProvider }, ref) => {
      const { status, data } = ref.watch(privateChatUiEnabledProvider);
      // Who opens a chat before it is known waits on its page.
      return data ?? status === 'loading';
    },
  ),
  answer(privateChatSessionsProvider, sessions, (code) => code.privateChatSessionsProvider),
  answer(privateChatUnreadCountProvider, sessions, (code, ref) =>
    (ref.watch(code.privateChatSessionsProvider).data ?? [])
      .filter(({ muted }) => !muted)
      .reduce((count, { unreadCount }) => count + unreadCount, 0),
  ),
];
