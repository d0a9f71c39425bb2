import type { OutgoingContent } from '@/shared/chat/outgoing/outgoing-content';
import type { TimelineMessage } from '@/shared/chat/timeline/timeline-message';

export const chatMessageTypes = ['text', 'image', 'product', 'order', 'system', 'address'] as const;
export type ChatMessageType = (typeof chatMessageTypes)[number];

/** What a message of the conversation with customer service says; of a card, `content` is its record as JSON. */
export interface ChatMessageContent extends OutgoingContent {
  readonly type: ChatMessageType;
  /** Of whoever said it, where that is known. */
  readonly senderAvatarUrl?: string | null;
}

export type ChatMessageEntity = TimelineMessage<ChatMessageContent>;
