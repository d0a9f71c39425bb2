/*
 * Opens a sheet for writing one comment on a target and resolves to whether it went out. The words
 * live in the input controller, while the reply target and the submitting flag come from the
 * target's thread controller, which the sheet shares with other screens that show this thread.
 * Sending goes through that controller; then the keyboard is lowered, the sheet closes with true
 * and the notice appears on the page beneath. Whichever way the sheet ends, `show` drops the reply
 * target afterwards.
 */
import { useEffect, useRef } from 'react';
import { nextFrame } from '@/core/async/after-frame';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useBackGuard, useProgress, useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { ModalLayer } from '@/uikit/core/overlay/modal-layer';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvInput } from '@/uikit/form/input/mv-input';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvMotion, mvAccent, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { currentUserIdProvider } from '../../account/current-user-id';
import { MvChatEmojiButton } from '../../chat/emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '../../chat/emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '../../chat/input/mv-chat-bottom-container-adapter';
import { useChatBottom, useChatField } from '../../chat/input/use-chat-input';
import { CommentReplyBanner } from './comment-reply-banner';
import styles from './community-comment-compose-sheet.module.css';
import { MOST_COMMENT_LETTERS } from './community-comment-composer';
import {
  showCommunityCommentPublishError,
  showCommunityCommentPublished,
} from './community-comment-publish-feedback';
import { communityCommentThreadControllerProvider } from './community-comment-thread-controller';
import { useCommentInput } from './use-comment-input';

/** From so many letters on it is said how many are left. */
const COUNTS_FROM = 280;
/** The keyboard is down by then, or never comes down. */
const KEYBOARD_FALLS_MS = 360;

export const CommunityCommentComposeSheet = {
  /**
   * Writes one comment over any screen, or the reply that has been set on the target's thread, which is answered then.
   * Ends with whether it was sent.
   */
  async show(screen: ScreenContext, target: CommunityTarget): Promise<boolean> {
    const ms = MvMotion.resolveDuration(mvMotion.fast);
    const isSent = await screen.open<boolean>({
      enterMs: ms,
      exitMs: ms,
      draw: () => <Sheet target={target} />,
    });
    const thread = communityCommentThreadControllerProvider(target);
    // Left set, the reply target would turn the next comment on this thread into an answer too.
    // The check for existence keeps this from building a thread controller only to clear it.
    if (screen.container.exists(thread)) screen.container.handle(thread).clearReplyTarget();
    // A sheet that ends without a result counts as not sent.
    return isSent ?? false;
  },
};

function Sheet({ target }: { readonly target: CommunityTarget }) {
  const sheet = useScreen();
  const panel = useRef<HTMLDivElement>(null);
  const { input, keepWords } = useCommentInput(target);
  const { shows } = useChatBottom(input);
  const field = useChatField(input);
  const provider = communityCommentThreadControllerProvider(target);
  const thread = useHandle(provider);
  const { replyTarget, isSubmitting } = useWatch(provider);
  const isMember = useWatch(currentUserIdProvider, (id) => id !== null);
  // Counts UTF-16 units of the untrimmed text: blanks count, and an emoji such as 😀 counts as two.
  // At 280 the foot shows 280/300.
  const length = useTextEditing(input.text, ({ text }) => text.length);

  useProgress((progress) => {
    // Written straight to the element, so that no render is needed for each step. A progress of
    // 0.25 leaves the panel 75% of its own height too low; at 1 the transform is removed
    // altogether.
    if (panel.current)
      panel.current.style.transform = progress < 1 ? `translateY(${(1 - progress) * 100}%)` : '';
  });
  useEffect(() => input.showKeyboard(), [input]);

  /** The screen beneath must not jump: the keyboard goes first. */
  const lower = async () => {
    input.close();
    const latest = clock.now() + KEYBOARD_FALLS_MS;
    // Looks once a frame whether the keyboard has gone; an inset of up to 4 counts as gone. The
    // deadline ends the wait after 360 ms, or the sheet could never close where the inset stays.
    while (screenMetrics.value.keyboardInset > 4 && clock.now() < latest) await nextFrame();
  };
  useBackGuard(async () => {
    // Leaving by the back way waits for the keyboard just as closing after a send does.
    await lower();
    return true;
  });

  const submit = async () => {
    const { text } = input.text;
    // Compares with the text as it was on sending, since the field can be edited while the request
    // runs. The thread controller gets the same check.
    const isUnchanged = () => input.text.text === text;
    try {
      const status = await thread.submitComment(text, isUnchanged);
      // Without a status there is nothing to announce, and the words stay in the field. If the
      // sheet has gone meanwhile, there is nothing left to empty or close.
      if (!status || !sheet.isShown) return;
      // Who has written on meanwhile isn't interrupted.
      if (!isUnchanged()) return showCommunityCommentPublished(sheet, status);
      input.text.text = '';
      await lower();
      // The true becomes the result of `show`. The notice goes to the page that closing hands
      // back, because the sheet itself is on its way out; without such a page it is left out.
      const page = await sheet.closeAndGoOn(true);
      if (page) showCommunityCommentPublished(page, status);
    } catch (error) {
      // While the sheet is up the words still stand in its field; once it has gone, they have to
      // be kept for later.
      if (!sheet.isShown) keepWords();
      showCommunityCommentPublishError(sheet, error);
    }
  };

  return (
    <ModalLayer label={pick('写评论', 'Write a comment')}>
      <div ref={panel} className={styles.panel}>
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
          <CommentReplyBanner replyTarget={replyTarget} onClear={() => thread.clearReplyTarget()} />
          <div className={styles.card}>
            <MvInput
              {...field}
              placeholder={pick('发信息...', 'Send a message...')}
              minLines={1}
              maxLines={4}
              maxLength={MOST_COMMENT_LETTERS}
              counterText=""
              showBorder={false}
              fillColor="transparent"
              textStyle={{ fontSize: 14, color: '#333' }}
              placeholderStyle={{ color: '#888' }}
            />
            <div className={styles.foot}>
              <div className={styles.count}>
                {length >= COUNTS_FROM && `${length}/${MOST_COMMENT_LETTERS}`}
              </div>
              <MvChatEmojiButton
                plain
                iconColor="#666"
                isPanelOpen={shows === 'emoji'}
                onTap={() => input.toggleEmojis()}
              />
              {isSubmitting && <MvLoadingIndicator size={20} />}
              {isMember && length > 0 && !isSubmitting && (
                <MvButton
                  size="small"
                  height={32}
                  backgroundColor={mvAccent}
                  label={pick('发送', 'Send')}
                  onPressed={submit}
                />
              )}
            </div>
          </div>
        </MvChatBottomContainerAdapter>
      </div>
    </ModalLayer>
  );
}
