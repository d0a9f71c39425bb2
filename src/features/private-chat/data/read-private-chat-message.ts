import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import { PrivateChatImIngressFilter } from '@/shared/im/chat/private-chat-im-ingress-filter';
import type { ImRawMessage } from '@/shared/im/im-message';
import type { PrivateChatContent } from '../domain/private-chat-message';

/** What a message of the messaging cloud says in a chat; null for signals, and for talk with customer service. */
export function readPrivateChatMessage({
  payload,
  contentType,
  isFromService,
}: ImRawMessage): PrivateChatContent | null {
  if (PrivateChatImIngressFilter.shouldDropFromPrivateChatTimeline(payload, contentType)) return null;
  const message = ImMessageProtocolCodec.parse(ImMessageProtocolCodec.unwrapSdkContentEnvelope(payload));
  switch (message.kind) {
    case 'text':
      return { type: 'text', content: message.text };
    case 'image':
      return { type: 'image', content: message.url };
    case 'system':
      // Only the service speaks without a face and a bubble.
      return { type: isFromService ? 'system' : 'text', content: message.text };
    case 'card':
      return { type: 'text', content: message.fallback ?? message.display.title };
    case 'unsupported':
      return { type: 'text', content: message.fallback ?? message.raw };
  }
}
