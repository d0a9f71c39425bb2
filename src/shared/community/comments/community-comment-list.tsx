/*
 * Lays out a comment thread from its state: first the muted writers are filtered out, then each
 * remaining comment becomes a tile, with a section beneath it if it has replies. The list keeps no
 * state of its own. Taps go to `actions` or to the thread controller in it, and what they change
 * comes back through `state`. Comments and replies share one way of building their tiles, so
 * likes, deletions and the mark of the answered one work alike for both.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { SmoothHeight } from '@/uikit/layout/smooth-height/smooth-height';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CommunityComment } from './community-comment';
import styles from './community-comment-list.module.css';
import { resolveEarliestCommunityCommentId } from './community-comment-people';
import {
  type CommunityCommentThreadState,
  isComposeTarget,
  sectionOf,
} from './community-comment-thread-state';
import { CommunityCommentTile } from './community-comment-tile';
import type { CommentActions } from './use-comment-actions';

interface ListProps {
  readonly state: CommunityCommentThreadState;
  readonly actions: CommentActions;
  readonly postAuthorId?: string | null;
  /** Whom the viewer doesn't want to hear. */
  readonly mutedIds?: ReadonlySet<string>;
}

/**
 * Being empty, it lets heardComments hand back the state's own array without filtering.
 */
const nobody: ReadonlySet<string> = new Set();

/**
 * Only the comment's side is trimmed, so the ids in the set must come without blanks around them.
 */
const isHeard = (mutedIds: ReadonlySet<string>) => (comment: CommunityComment) =>
  !mutedIds.has(comment.actorId.trim());

/** The comments of a thread that the viewer wants to hear. */
export const heardComments = (state: CommunityCommentThreadState, mutedIds: ReadonlySet<string>) =>
  mutedIds.size === 0 ? state.comments : state.comments.filter(isHeard(mutedIds));

/** A conversation: each comment with the first answer to it, and all answers on demand. */
export function CommunityCommentList({ state, actions, postAuthorId, mutedIds = nobody }: ListProps) {
  // The earliest is sought among these, so the first one heard gets the mark even if a muted
  // comment is older.
  const comments = heardComments(state, mutedIds);
  // Who was first is known when all have been read.
  const earliestId = state.hasMore ? null : resolveEarliestCommunityCommentId(comments);
  // What root comments and replies have in common. The taps are added by each, since a tap on a
  // root passes false to `reply` where a tap on a reply passes true.
  const tileOf = (comment: CommunityComment) => ({
    comment,
    viewer: actions.viewer,
    postAuthorId: postAuthorId ?? null,
    isAnswered: isComposeTarget(state, comment.commentId),
    isOperatingLike: state.likingCommentIds.has(comment.commentId),
    isDeleting: state.deletingCommentIds.has(comment.commentId),
    onLike: () => void actions.like(comment),
    onLongPress: () => void actions.hold(comment),
  });
  return (
    <>
      {comments.map((comment) => (
        <div key={comment.commentId} className={styles.comment}>
          <CommunityCommentTile
            {...tileOf(comment)}
            isFirstComment={comment.commentId === earliestId}
            onReply={() => void actions.reply(comment, true)}
            onTap={() => void actions.reply(comment, false)}
          />
          {comment.replyCount > 0 && (
            <Replies
              state={state}
              root={comment}
              actions={actions}
              isHeard={isHeard(mutedIds)}
              tile={(reply) => (
                <CommunityCommentTile
                  {...tileOf(reply)}
                  compact
                  onReply={() => void actions.reply(reply, true)}
                  onTap={() => void actions.reply(reply, true)}
                />
              )}
            />
          )}
        </div>
      ))}
    </>
  );
}

interface RepliesProps {
  readonly state: CommunityCommentThreadState;
  readonly root: CommunityComment;
  readonly actions: CommentActions;
  /**
   * The same filter as for the root comments, so a muted writer is missing among the answers too.
   */
  readonly isHeard: (comment: CommunityComment) => boolean;
  readonly tile: (reply: CommunityComment) => ReactNode;
}

function Replies({ state, root, actions: { thread }, isHeard, tile }: RepliesProps) {
  const { replies, isExpanded, loading, hasMore } = sectionOf(state, root.commentId);
  // `replies` can be missing, which counts as none loaded.
  const loaded = (replies ?? []).filter(isHeard);
  // Folded up, a section shows only the first answer heard, even if more are loaded.
  const shown = isExpanded ? loaded : loaded.slice(0, 1);
  // During the first loading neither "more" nor "hide" is offered in an expanded section, and a
  // spinner stands in as long as there is no answer to show.
  const isOpening = loading === 'first';
  // Measured against all loaded replies, muted ones included, since those needn't be loaded again:
  // of 10 replies with 4 loaded, one of them muted, 6 are left, not 7. It stops at 0 if the count
  // lags behind what has been loaded.
  const left = hasMore ? Math.max(0, root.replyCount - (replies?.length ?? 0)) : 0;
  // What unfolding would add to the answers on view: with 5 replies and one shown, the button says
  // 4.
  const beyond = root.replyCount - shown.length;
  // Serves both ways: it unfolds a closed section and folds up one that has nothing left to load.
  const toggle = () => void thread.toggleReplies(root.commentId);
  return (
    <SmoothHeight>
      <div className={styles.replies}>
        {isOpening && shown.length === 0 && (
          <div className={styles.loading}>
            <MvSpinner size={16} color={mvAccent} />
          </div>
        )}
        {shown.map((reply) => (
          <div key={reply.commentId} className={styles.reply}>
            {tile(reply)}
          </div>
        ))}
        {!isExpanded && beyond > 0 && <More count={beyond} onTap={toggle} />}
        {isExpanded && !isOpening && left > 0 && (
          <More count={left} onTap={() => void thread.loadMoreReplies(root.commentId)} />
        )}
        {isExpanded && !isOpening && left === 0 && loaded.length > 0 && <More onTap={toggle} />}
      </div>
    </SmoothHeight>
  );
}

/** Shows so many more, or without a count fewer. */
function More({ count, onTap }: { readonly count?: number; readonly onTap: () => void }) {
  // The count alone decides the direction: with one the words offer more and the arrow points
  // down, without one they offer to hide and it points up.
  const isOpening = count !== undefined;
  return (
    <MvTapSurface className={styles.more} onTap={onTap}>
      {isOpening
        ? pick(`展开${count}条回复`, `View ${count} ${count === 1 ? 'reply' : 'replies'}`)
        : pick('收起回复', 'Hide replies')}
      <LineGlyph path={isOpening ? 'M15 32 50 67 85 32' : 'M15 67 50 32 85 67'} strokeWidth={12} />
    </MvTapSurface>
  );
}

/** Beneath a conversation that has been read to its end. */
export function CommentListEnd() {
  return <div className={styles.end}>{pick('到底了', "That's all")}</div>;
}
