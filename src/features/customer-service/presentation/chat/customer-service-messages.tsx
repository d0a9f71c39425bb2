/*
 * Shows the conversation as a timeline and links it to the chat's controller, which supplies the
 * messages and takes the calls to retry and to load more. Each row is a notice or a ChatBubble,
 * with a time above it where the gap to the older message calls for one. A tap on an image opens a
 * preview of all sent images. Times are drawn again each minute.
 */
import { useCallback, useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { formatChatMessageTime } from '@/core/time/relative-time';
import { shouldShowPrivateChatMessageTime } from '@/features/private-chat/domain/private-chat-time';
import { useScreen } from '@/router/use-screen';
import { currentUserAvatarUrlProvider } from '@/shared/account/current-user';
import { ChatTimelineView } from '@/shared/chat/timeline/chat-timeline-view';
import { ChatSendStatus } from '@/shared/chat/timeline/timeline-message';
import { MvImagePreview } from '@/uikit/common/image-preview/mv-image-preview';
import { r, w } from '@/uikit/foundation/design-units';
import type { ChatMessageEntity } from '../../domain/chat-message';
import { ChatBubble } from './chat-bubble';
import styles from './customer-service-messages.module.css';
import { customerServiceProvider } from './customer-service-notifier';
import { imageTagOf } from './image-body';

/** What was said, the newest at the foot. */
export function CustomerServiceMessages() {
  const screen = useScreen();
  const chat = useHandle(customerServiceProvider);
  const messages = useWatch(customerServiceProvider, (state) => state.messages);
  const hasMore = useWatch(customerServiceProvider, (state) => state.hasMore);
  const isLoadingMore = useWatch(customerServiceProvider, (state) => state.isLoadingMore);
  const otherAvatarUrl = useWatch(customerServiceProvider, (state) => state.customerAvatarUrl);
  const myAvatarUrl = useWatch(currentUserAvatarUrlProvider);

  // Kept the same between renders, like openImage and row: ChatBubble is memoized, and a new
  // function in its props would draw every bubble again.
  const retry = useCallback((id: string) => void chat.retryMessage(id), [chat]);
  const openImage = useCallback(
    (id: string) => {
      // Read at the moment of the tap, so images that came since the last render are included and
      // the callback needn't change with each message.
      const images = chat.state.messages.filter(isShownImage);
      // The pictures, tags and transitions all come from this one list, so they match by index. Of
      // a text, image A, a failed image B and image C, the list is A and C, and a tap on C gives
      // initialIndex 1.
      void MvImagePreview.show(
        screen,
        images.map(({ content: url }) => ({ sourceType: 'network', url })),
        {
          initialIndex: images.findIndex((image) => image.id === id),
          heroTags: images.map(imageTagOf),
          heroTransitions: images.map(() => ({
            shape: 'roundedRectangle',
            borderRadius: r(4),
            fit: 'contain',
          })),
        },
      );
    },
    [chat, screen],
  );
  // System messages end here as a notice with no time, avatar or retry. For the other side an
  // empty senderAvatarUrl also falls back to the avatar in the chat's state, which is why it says
  // || and not ??.
  const row = useCallback(
    (message: ChatMessageEntity, older: ChatMessageEntity | undefined) =>
      message.type === 'system' ? (
        <p className={styles.notice}>{message.content}</p>
      ) : (
        <>
          {shouldShowPrivateChatMessageTime(message, older) && <MessageTime at={message.timestamp} />}
          <ChatBubble
            message={message}
            avatarUrl={message.isMe ? myAvatarUrl : message.senderAvatarUrl || otherAvatarUrl}
            onRetry={retry}
            onOpen={openImage}
          />
        </>
      ),
    [myAvatarUrl, otherAvatarUrl, retry, openImage],
  );
  return (
    <ChatTimelineView
      messages={messages}
      row={row}
      hasMore={hasMore}
      isLoadingMore={isLoadingMore}
      onLoadMore={() => void chat.loadMore()}
      padding={`12px ${w(10)} 0`}
    />
  );
}

/**
 * The preview loads each content as a network url, so an image that is still on its way, has
 * failed or has no content is left out.
 */
const isShownImage = ({ type, content, sendStatus }: ChatMessageEntity): boolean =>
  type === 'image' && sendStatus === ChatSendStatus.sent && content !== '';

const MINUTE_MS = 60_000;

/** "Just now" isn't for ever. */
function MessageTime({ at }: { readonly at: number }) {
  // The count itself is never shown; changing it makes the component render, and the time is put
  // into words anew.
  const [minute, setMinute] = useState(0);
  // Each tick changes minute, which runs the effect again and sets the next timer. What
  // clock.after returns is handed to React as the effect's cleanup.
  useEffect(() => clock.after(MINUTE_MS, () => setMinute(minute + 1)), [minute]);
  return <time className={styles.time}>{formatChatMessageTime(new Date(at))}</time>;
}
