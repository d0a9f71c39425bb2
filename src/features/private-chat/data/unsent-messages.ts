/*
 * Keeps private messages that failed to go out, for the account, under a storage key of their own.
 */
import { flag } from '@/core/json/record';
import { provideController } from '@/core/state/provider';
import { UnsentMessages } from '@/shared/chat/outgoing/unsent-messages';
import type { PrivateChatContent } from '../domain/private-chat-message';

export const unsentMessagesProvider = provideController(
  'unsentMessagesProvider',
  () =>
    new UnsentMessages<PrivateChatContent>({
      storedAs: 'private_chat_local_failed_v1',
      // Other types, `system` among them, give null.
      read: ({ type, ...content }, { isOverQuota }) =>
        type === 'text' || type === 'image' ? { ...content, type, isOverQuota: flag(isOverQuota) } : null,
      // The mark is stored only when set; `flag` reads it back.
      write: ({ isOverQuota }) => (isOverQuota ? { isOverQuota } : {}),
    }),
  { keep: 'account' },
);
