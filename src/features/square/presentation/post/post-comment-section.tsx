/*
 * Shows a post's comment thread through its stages: first load, failure, list, loading more, end
 * and empty. One target made from the post's id serves the comment actions, the watched state and
 * the composer, so they all concern the same post. The total is handed in from outside, while the
 * loaded comments come from the controller's state, and the two are weighed together to decide
 * between the heading and the empty notice.
 */
import type { Ref } from 'react';
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { CommentListEnd, CommunityCommentList } from '@/shared/community/comments/community-comment-list';
import { communityCommentThreadControllerProvider } from '@/shared/community/comments/community-comment-thread-controller';
import { useCommentActions } from '@/shared/community/comments/use-comment-actions';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { openCommentComposer } from './open-comment-composer';
import styles from './post-comment-section.module.css';

interface PostCommentSectionProps {
  /** Where the comments begin. */
  readonly ref: Ref<HTMLDivElement>;
  readonly post: CommunityPost;
  /** With the replies. */
  readonly commentTotal: number;
  /**
   * Decides what the empty notice offers: sharing on the viewer's own post, writing the first
   * comment on another's.
   */
  readonly isOwnPost: boolean;
  readonly onShare: () => void;
  readonly onComment: () => void;
}

/** What people say to the post, beneath it. */
export function PostCommentSection({
  ref,
  post,
  commentTotal,
  isOwnPost,
  onShare,
  onComment,
}: PostCommentSectionProps) {
  const screen = useScreen();
  const target = CommunityTarget.post(post.postId);
  const actions = useCommentActions(target, {
    postAuthorId: post.authorId,
    // The composer resolves to whether something was sent. That answer isn't used here, so the
    // promise is dropped.
    onReply: () => void openCommentComposer(screen, target),
  });
  const { thread } = actions;
  const state = useWatch(communityCommentThreadControllerProvider(target));

  // Only the first load counts here: it shows the heading early and holds back the empty notice.
  // Loading more has its own indicator beneath the list.
  const isLoading = state.loading === 'first';
  // Either source is enough, since they can differ. With a total of 3 and nothing loaded, as after
  // a failed first load, the heading stays and the empty notice doesn't appear beside the retry
  // button.
  const hasComments = commentTotal > 0 || state.comments.length > 0;
  return (
    <section>
      <div ref={ref} className={styles.divider} />
      {(hasComments || isLoading) && (
        <div className={styles.heading}>
          {pick(`共 ${commentTotal} 条评论`, commentTotal === 1 ? '1 comment' : `${commentTotal} comments`)}
        </div>
      )}
      {isLoading && (
        <div className={styles.loading}>
          <MvLoadingIndicator />
        </div>
      )}
      {state.hasError && (
        <div className={styles.loading}>
          <MvButton label={pick('重试', 'Retry')} onPressed={() => void thread.refresh()} />
        </div>
      )}
      <CommunityCommentList state={state} actions={actions} postAuthorId={post.authorId} />
      {state.loading === 'more' && (
        <div className={styles.loading}>
          <MvLoadingIndicator />
        </div>
      )}
      {state.comments.length > 0 && !state.hasMore && <CommentListEnd />}
      {!hasComments && !isLoading && !state.hasError && (
        <div className={styles.none}>
          {pick('还没有评论哦', 'No comments yet')}
          <MvButton
            variant="outline"
            size="small"
            style={{ borderColor: '#ddd', textStyle: { fontWeight: 400 } }}
            foregroundColor="#333"
            label={isOwnPost ? pick('分享动态', 'Share post') : pick('抢首评', 'Be the first')}
            onPressed={isOwnPost ? onShare : onComment}
          />
        </div>
      )}
    </section>
  );
}
