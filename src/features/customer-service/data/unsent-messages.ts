/*
 * Sets up the store of unsent customer service messages under one storage name, with a reader that
 * checks each stored record's type.
 */
import { provideController } from '@/core/state/provider';
import { UnsentMessages } from '@/shared/chat/outgoing/unsent-messages';
import { type ChatMessageContent, chatMessageTypes } from '../domain/chat-message';

export const unsentMessagesProvider = provideController(
  'customerServiceUnsentMessagesProvider',
  () =>
    new UnsentMessages<ChatMessageContent>({
      storedAs: 'customer_service_unsent_v1',
      read: ({ type, ...content }) => {
        // A record of type 'video' finds no match and reads as null, so it never reaches a chat
        // that couldn't draw it.
        const known = chatMessageTypes.find((one) => one === type);
        return known ? { ...content, type: known } : null;
      },
    }),
  { keep: 'account' },
);
