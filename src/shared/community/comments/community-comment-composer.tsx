/*
 * Draws the comment bar: a reply strip on top, then the field with the emoji button and either a
 * spinner or the send button, and recent emojis while the keyboard is up. The text and the choice
 * between keyboard and emoji panel live in the `input` controller that the parent passes in; the
 * rest arrives as props and leaves as callbacks. A guest gets a plain surface in place of the
 * field, and both it and the emoji button lead to `onGuestTap`.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvInput } from '@/uikit/form/input/mv-input';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { chatEmojiRecentIdsProvider } from '../../chat/emoji/chat-emoji-recent-ids';
import { MvChatEmojiButton } from '../../chat/emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '../../chat/emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '../../chat/input/mv-chat-bottom-container-adapter';
import type { MvChatBottomContainerController } from '../../chat/input/mv-chat-bottom-container-controller';
import { useChatBottom, useChatField } from '../../chat/input/use-chat-input';
import { CommentReplyBanner } from './comment-reply-banner';
import styles from './community-comment-composer.module.css';
import type { CommunityCommentReplyTarget } from './community-comment-thread-state';

/** Of every comment. */
export const MOST_COMMENT_LETTERS = 300;

export interface CommunityCommentComposerProps {
  /**
   * Belongs to the parent, which also reads the words from it on sending.
   */
  readonly input: MvChatBottomContainerController;
  readonly isGuest: boolean;
  /**
   * Puts a spinner where the send button was, so the bar offers no second sending while one is
   * under way. The field stays open for writing.
   */
  readonly isSubmitting: boolean;
  readonly replyTarget: CommunityCommentReplyTarget | null;
  readonly onClearReply: () => void;
  /** A guest wants to write. */
  readonly onGuestTap: () => void;
  /**
   * Carries no text: the parent takes it from `input`.
   */
  readonly onSubmit: () => void;
}

/** The bar at the foot of a conversation, with the keyboard or the emojis beneath it. */
export function CommunityCommentComposer({
  input,
  isGuest,
  isSubmitting,
  replyTarget,
  onClearReply,
  onGuestTap,
  onSubmit,
}: CommunityCommentComposerProps) {
  const { shows } = useChatBottom(input);
  const field = useChatField(input);
  // Trimmed, so a text of blanks alone brings up no send button.
  const hasText = useTextEditing(input.text, ({ text }) => text.trim() !== '');
  // Without recent emojis the strip is left out entirely, rather than standing empty above the
  // keyboard.
  const hasRecents = useWatch(chatEmojiRecentIdsProvider, (ids) => ids.length > 0);
  // Shared by the guest's surface and the real field, so that both read the same.
  const hint = pick('发信息...', 'Send a message...');
  const emojis = (
    <MvChatEmojiButton
      plain
      size={36}
      iconSize={28}
      iconColor="#666"
      isPanelOpen={shows === 'emoji'}
      onTap={() => {
        // A guest has no field into which an emoji could go, so the panel stays closed for them.
        if (isGuest) onGuestTap();
        else input.toggleEmojis();
      }}
    />
  );
  return (
    <div className={styles.composer}>
      <MvChatBottomContainerAdapter
        controller={input}
        panelBuilder={(_, height) => (
          <MvChatEmojiPanel
            mode="full"
            height={height}
            onEmojiSelected={(emoji) => input.insertEmoji(emoji)}
          />
        )}
      >
        <CommentReplyBanner replyTarget={replyTarget} onClear={onClearReply} />
        <div className={styles.bar}>
          <div className={styles.input}>
            {isGuest ? (
              <MvTapSurface className={styles.guest} onTap={onGuestTap}>
                {hint}
              </MvTapSurface>
            ) : (
              <MvInput
                {...field}
                placeholder={hint}
                minLines={1}
                maxLines={4}
                maxLength={MOST_COMMENT_LETTERS}
                counterText=""
                showBorder={false}
                fillColor="#f7f7f7"
                borderRadius={18}
                contentPadding="7px 40px 7px 14px"
                textStyle={{ fontSize: 14, lineHeight: '22px' }}
              />
            )}
            <div className={styles.emoji}>{emojis}</div>
          </div>
          {isSubmitting && (
            <div className={styles.sending}>
              <MvLoadingIndicator size={20} />
            </div>
          )}
          {!isGuest && hasText && !isSubmitting && (
            <MvButton
              size="small"
              height={36}
              gradient={mvAccentGradient}
              label={pick('发送', 'Send')}
              onPressed={onSubmit}
            />
          )}
        </div>
        {shows === 'keyboard' && hasRecents && (
          <MvChatEmojiPanel
            mode="recent"
            recentStripPadding={8}
            onEmojiSelected={(emoji) => input.insertEmoji(emoji)}
          />
        )}
      </MvChatBottomContainerAdapter>
    </div>
  );
}
