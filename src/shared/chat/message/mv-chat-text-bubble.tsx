import { mvChatBubbleBorderRadius, mvChatMessageMaxWidth } from './chat-bubble-shape';
import { longPressTarget } from './long-press-target';
import { MvChatMessageRow, type MvChatMessageRowProps } from './mv-chat-message-row';
import { MvChatSendMark, type MvChatSendMarkProps } from './mv-chat-send-mark';
import styles from './mv-chat-text-bubble.module.css';

export interface MvChatTextBubbleProps extends Omit<MvChatMessageRowProps, 'children'>, MvChatSendMarkProps {
  readonly text: string;
  /** Told where the bubble stands on the screen. */
  readonly onLongPress?: ((place: DOMRect) => void) | undefined;
  /** Between the row and the edge of the screen, in design units. */
  readonly horizontalPadding?: number;
}

/** A text in its bubble, with what has become of it when it is the user's own. */
export function MvChatTextBubble({
  text,
  sendStatus,
  onRetry,
  onLongPress,
  horizontalPadding = 16,
  avatarSize = 34,
  avatarGap = 8,
  ...row
}: MvChatTextBubbleProps) {
  const { isMine } = row;
  return (
    <MvChatMessageRow avatarSize={avatarSize} avatarGap={avatarGap} {...row}>
      {isMine && <MvChatSendMark sendStatus={sendStatus} onRetry={onRetry} />}
      <div
        className={isMine ? `${styles.bubble} ${styles.mine}` : styles.bubble}
        style={{
          maxWidth: mvChatMessageMaxWidth({ avatarSize, avatarGap, horizontalPadding }),
          borderRadius: mvChatBubbleBorderRadius(isMine),
        }}
        {...longPressTarget(onLongPress)}
      >
        {text}
      </div>
    </MvChatMessageRow>
  );
}
