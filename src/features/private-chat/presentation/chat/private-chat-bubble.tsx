/*
 * Draws one message, as a text bubble or a picture, and hands taps, retries and long presses to
 * the parent together with the message they concern. A picture is shown from its uploaded address
 * once there is one, and until then from the copy on the device.
 */
import { memo } from 'react';
import { useScreen } from '@/router/use-screen';
import { mvChatMessageMaxWidth } from '@/shared/chat/message/chat-bubble-shape';
import { longPressTarget } from '@/shared/chat/message/long-press-target';
import { MvChatMessageRow } from '@/shared/chat/message/mv-chat-message-row';
import { MvChatSendMark } from '@/shared/chat/message/mv-chat-send-mark';
import { MvChatTextBubble } from '@/shared/chat/message/mv-chat-text-bubble';
import { useLocalPicture } from '@/shared/chat/outgoing/use-local-picture';
import { hasFailed } from '@/shared/chat/timeline/timeline-message';
import { MvImage } from '@/uikit/common/image/mv-image';
import { MvImagePreview } from '@/uikit/common/image-preview/mv-image-preview';
import { flightTag } from '@/uikit/flight/use-flight';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { r } from '@/uikit/foundation/design-units';
import type { PrivateChatMessageEntity } from '../../domain/private-chat-message';
import styles from './private-chat-bubble.module.css';

export interface PrivateChatBubbleProps {
  readonly message: PrivateChatMessageEntity;
  /** Of whoever sent it. */
  readonly avatarUrl: string;
  /**
   * The callbacks receive the message, so the parent can pass the same functions to every row; a
   * fresh closure per row would defeat the `memo` below.
   */
  readonly onAvatarTap: (message: PrivateChatMessageEntity) => void;
  readonly onRetry: (message: PrivateChatMessageEntity) => void;
  /** Told where the bubble stands on the screen. */
  readonly onLongPress: (message: PrivateChatMessageEntity, place: DOMRect) => void;
}

/**
 * Shared by text and picture rows, and the picture's width is derived from it too, so both kinds
 * stay aligned when a number changes.
 */
const GEOMETRY = { avatarSize: 34, avatarGap: 8, horizontalPadding: 16 };

/** One message of a private chat: words or a picture. */
export const PrivateChatBubble = memo(function PrivateChatBubble(props: PrivateChatBubbleProps) {
  const { message, avatarUrl, onAvatarTap, onRetry, onLongPress } = props;
  // Pictures get a component of their own because they need hooks, which may not be called after a
  // conditional return.
  if (message.type === 'image') return <ImageBubble {...props} />;
  return (
    <MvChatTextBubble
      text={message.content}
      isMine={message.isMe}
      sendStatus={message.sendStatus}
      avatarUrl={avatarUrl}
      onAvatarTap={() => onAvatarTap(message)}
      onRetry={() => onRetry(message)}
      onLongPress={(place) => onLongPress(message, place)}
      {...GEOMETRY}
    />
  );
});

function ImageBubble({ message, avatarUrl, onAvatarTap, onRetry, onLongPress }: PrivateChatBubbleProps) {
  const screen = useScreen();
  const { id, isMe, content, sendStatus, localImage } = message;
  // `content` stays empty until the upload has succeeded. From then on null is passed, as the
  // local copy is no longer needed for display.
  const localAddress = useLocalPicture(content ? null : localImage);
  const address = content ? resolveImageUrl(content) : localAddress;
  // The preview's hero tag and the tag on the picture below must be the same string; the message
  // id keeps it distinct from other pictures in the chat.
  const tag = `private-chat-image-${id}`;
  // Only wired up as the tap action when there is an address, so the empty fallback for `url`
  // isn't reached. The address is already resolved, hence `resolveAgainstBase: false`.
  const open = () =>
    MvImagePreview.show(screen, [{ sourceType: 'network', url: address ?? '', resolveAgainstBase: false }], {
      heroTags: [tag],
      heroTransitions: [{ shape: 'roundedRectangle', borderRadius: r(10), fit: 'cover' }],
    });
  return (
    <MvChatMessageRow
      isMine={isMe}
      avatarUrl={avatarUrl}
      onAvatarTap={() => onAvatarTap(message)}
      avatarSize={GEOMETRY.avatarSize}
      avatarGap={GEOMETRY.avatarGap}
    >
      {hasFailed(message) && <MvChatSendMark sendStatus={sendStatus} onRetry={() => onRetry(message)} />}
      <div
        className={styles.picture}
        style={{ width: `calc(0.72 * ${mvChatMessageMaxWidth(GEOMETRY)})` }}
        {...flightTag(tag)}
        {...longPressTarget((place) => onLongPress(message, place), address ? () => void open() : undefined)}
      >
        <MvImage
          image={address ?? undefined}
          width="100%"
          height="100%"
          gapless
          errorView={address ? undefined : null}
        />
      </div>
    </MvChatMessageRow>
  );
}
