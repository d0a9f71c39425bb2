/*
 * Chooses how a message is drawn by its type. Text and system messages go to the shared text
 * bubble, which takes the send status itself; images and cards share a row in which the send mark
 * is placed here, for the user's own messages only.
 */
import { memo } from 'react';
import { MvChatMessageRow } from '@/shared/chat/message/mv-chat-message-row';
import { MvChatSendMark } from '@/shared/chat/message/mv-chat-send-mark';
import { MvChatTextBubble } from '@/shared/chat/message/mv-chat-text-bubble';
import { CustomerServiceAddressBubble } from '../cards/address-bubble';
import { CustomerServiceOrderBubble } from '../cards/order-bubble';
import { CustomerServiceProductBubble } from '../cards/product-bubble';
import { ImageBody, type ImageBodyProps } from './image-body';

export interface ChatBubbleProps extends ImageBodyProps {
  /** Of whoever sent it. */
  readonly avatarUrl: string | null;
  /**
   * Takes the id, so that one function can serve all rows; a new function for each row would
   * defeat the memo below.
   */
  readonly onRetry: (id: string) => void;
}

const GEOMETRY = { avatarSize: 40, avatarGap: 10, bottomSpacing: 20 };

/** One message of the conversation with customer service, beside who sent it. */
export const ChatBubble = memo(function ChatBubble({ message, avatarUrl, ...acts }: ChatBubbleProps) {
  // The other props, acts, go on to ImageBody untouched, with onRetry still taking an id; the one
  // made here is bound to this message.
  const { id, type, content, isMe, sendStatus } = message;
  const onRetry = () => acts.onRetry(id);
  if (type === 'text' || type === 'system')
    return (
      <MvChatTextBubble
        {...GEOMETRY}
        horizontalPadding={10}
        text={content}
        isMine={isMe}
        avatarUrl={avatarUrl}
        sendStatus={sendStatus}
        onRetry={onRetry}
      />
    );
  return (
    <MvChatMessageRow {...GEOMETRY} isMine={isMe} avatarUrl={avatarUrl}>
      {isMe && <MvChatSendMark sendStatus={sendStatus} onRetry={onRetry} />}
      {type === 'image' ? <ImageBody message={message} {...acts} /> : cards[type](content)}
    </MvChatMessageRow>
  );
});

/**
 * Has an entry for each type that is left after text, system and image. A type added to
 * chatMessageTypes needs one too, or a branch above.
 */
const cards = {
  product: (content: string) => <CustomerServiceProductBubble content={content} />,
  order: (content: string) => <CustomerServiceOrderBubble content={content} />,
  address: (content: string) => <CustomerServiceAddressBubble content={content} />,
};
