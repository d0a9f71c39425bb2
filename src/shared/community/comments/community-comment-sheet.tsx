/*
 * Shows the conversation on a target in a sheet that is dragged between closed, partly open and
 * the whole screen. `show` opens it over the given screen, and one animated size, shared with the
 * draggable frame, decides how it looks. Inside, the thread controller says what there is to show
 * and does the reading and sending, while the words being written stay in the input. Sending
 * therefore has to ask, once the answer has come, whether those words are still the ones that were
 * sent.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { AnimatedValue } from '@/core/motion/animated-value';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { DraggableSheet } from '@/uikit/feedback/draggable-sheet/draggable-sheet';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { mutedProfileIdsProvider } from '../../account/muted-profile-ids';
import { ensureCommunityLogin } from '../ensure-community-login';
import { communityTargetSnapshotControllerProvider } from '../reactions/community-target-snapshot-controller';
import { CommunityCommentComposer } from './community-comment-composer';
import { CommentListEnd, CommunityCommentList, heardComments } from './community-comment-list';
import {
  showCommunityCommentPublishError,
  showCommunityCommentPublished,
} from './community-comment-publish-feedback';
import styles from './community-comment-sheet.module.css';
import { communityCommentThreadControllerProvider } from './community-comment-thread-controller';
import { useCommentActions } from './use-comment-actions';
import { useCommentInput } from './use-comment-input';

const OPENED = 0.7;
/**
 * A little under 1, so that the sheet already counts as full just before it comes to rest there.
 */
const FULL = 0.99;

export const CommunityCommentSheet = {
  /** Shows the conversation on a target over the screen's page; ends when the sheet is closed. */
  async show(screen: ScreenContext, target: CommunityTarget): Promise<void> {
    await screen.open({
      enterMs: MvMotion.resolveDuration(mvMotion.overlayEnter),
      exitMs: MvMotion.resolveDuration(mvMotion.overlayExit),
      draw: () => <Sheet target={target} />,
    });
  },
};

/** Let go by its header, the sheet closes, opens to the whole screen, or goes back to where it was. */
function headerRest(size: number): number {
  // Both limits lie halfway between two rests: 0.35 between 0 and 0.7, 0.85 between 0.7 and 1. Let
  // go at 0.5 the sheet returns to 0.7, at 0.9 it fills the screen.
  if (size <= 0.35) return 0;
  return size > 0.85 ? 1 : OPENED;
}

function Sheet({ target }: { readonly target: CommunityTarget }) {
  const sheet = useScreen();
  // Made once and kept in state: a new value at each drawing would throw the sheet back to 0.7 in
  // the middle of a drag.
  const [size] = useState(() => new AnimatedValue(OPENED));
  const [isFull, setFull] = useState(false);
  // Hears every step of a drag, but React draws again only when the answer flips between full and
  // not full.
  useEffect(() => size.listen((part) => setFull(part >= FULL)), [size]);
  // Replies count as well: 3 comments with 4 replies make 7. Until the snapshot has data it is 0.
  const total = useWatch(communityTargetSnapshotControllerProvider(target), ({ data }) =>
    data ? data.commentCount + data.replyCount : 0,
  );
  return (
    <DraggableSheet
      size={size}
      min={0}
      max={1}
      snaps={[0, OPENED, 1]}
      headerRest={headerRest}
      label={pick('评论', 'Comments')}
      avoidKeyboard={false}
      showDragHandle={!isFull}
    >
      <div className={isFull ? `${styles.sheet} ${styles.full}` : styles.sheet}>
        <div className={styles.header}>
          <div className={styles.close}>
            <MvIconButton
              icon={isFull ? MvSvgIcon.back : MvSvgIcon.close}
              tooltip={isFull ? pick('返回', 'Back') : pick('关闭', 'Close')}
              onPressed={() => sheet.close()}
            />
          </div>
          {pick(`${total}条评论`, total === 1 ? '1 comment' : `${total} comments`)}
        </div>
        <Conversation target={target} />
      </div>
    </DraggableSheet>
  );
}

function Conversation({ target }: { readonly target: CommunityTarget }) {
  const screen = useScreen();
  const { input, keepWords } = useCommentInput(target);
  const actions = useCommentActions(target, { onReply: () => input.showKeyboard() });
  const { thread, viewer } = actions;
  const state = useWatch(communityCommentThreadControllerProvider(target));
  const mutedIds = useWatch(mutedProfileIdsProvider);
  // Nobody's page: another screen may have said otherwise.
  useEffect(() => thread.bindPageActorId(null), [thread]);

  const signInToWrite = async () => {
    if (await ensureCommunityLogin(screen)) input.showKeyboard();
  };
  // Sends what stands in the input. A sign-in that is refused leaves everything as it was, and a
  // failure leaves the text and the reply target for another try.
  const submit = async () => {
    if (!(await ensureCommunityLogin(screen))) return;
    try {
      // Taken before the wait, to be compared with the input afterwards. The thread gets the same
      // check and keeps its reply target when the viewer has written on.
      const { text } = input.text;
      const isUnchanged = () => input.text.text === text;
      const status = await thread.submitComment(text, isUnchanged);
      // Null for blank text, or while another comment is being sent: there is nothing to announce,
      // and the words stay.
      if (!status) return;
      // Who has written on meanwhile isn't interrupted.
      if (isUnchanged()) {
        input.text.text = '';
        input.close();
      }
      if (screen.isShown) showCommunityCommentPublished(screen, status);
    } catch (error) {
      // The sheet may have been closed while the comment was on its way; the failure is shown in
      // either case.
      if (!screen.isShown) keepWords();
      showCommunityCommentPublishError(screen, error);
    }
  };

  // The order of the cases matters. A thread without comments is 'first' while it is read; one
  // that has some is 'again' and keeps its list on the screen. The controller sets `hasError` only
  // when there are no comments, so a failed reading never hides those already shown.
  const list = () => {
    if (state.loading === 'first')
      return (
        <div className={styles.state}>
          <MvLoadingIndicator />
        </div>
      );
    if (state.hasError)
      return (
        <div className={styles.state}>
          {pick('发生错误', 'An error occurred')}
          <MvButton
            variant="text"
            size="small"
            label={pick('重试', 'Retry')}
            onPressed={() => void thread.refresh()}
          />
        </div>
      );
    // Asks what is left after muting, not `state.comments`, which may hold only comments of muted
    // people.
    if (heardComments(state, mutedIds).length === 0)
      return <EmptyView size="compact" message={pick('暂无评论，快来抢沙发', 'No comments yet')} />;
    // While the first page is read again the button stays, but a tap does nothing: `loadMore`
    // returns as long as `loading` is set.
    return (
      <>
        <CommunityCommentList state={state} actions={actions} mutedIds={mutedIds} />
        {state.hasMore ? (
          <div className={styles.more}>
            {state.loading === 'more' ? (
              <MvLoadingIndicator />
            ) : (
              <MvButton
                variant="text"
                size="small"
                label={pick('加载更多', 'Load more')}
                onPressed={() => void thread.loadMore()}
              />
            )}
          </div>
        ) : (
          <CommentListEnd />
        )}
      </>
    );
  };

  return (
    <>
      <MvScrollView className={styles.list}>{list()}</MvScrollView>
      <CommunityCommentComposer
        input={input}
        isGuest={viewer === null}
        isSubmitting={state.isSubmitting}
        replyTarget={state.replyTarget}
        onClearReply={() => thread.clearReplyTarget()}
        onGuestTap={signInToWrite}
        onSubmit={submit}
      />
    </>
  );
}
