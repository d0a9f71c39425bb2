/*
 * Draws one comment or reply as a tappable row: avatar, name, text, time, Reply and the like
 * control. It keeps no state of its own. What is liked, answered or being deleted comes in through
 * the props, and taps go back out through callbacks that carry no argument, so the caller binds
 * the comment to them. Only the avatar acts by itself, pushing the writer's profile onto the
 * current screen.
 */
import { pick } from '@/core/l10n/pick';
import { formatFriendlyRelativeTime } from '@/core/time/relative-time';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CurrentUserProfile } from '../../account/current-user-profile';
import { AppRouteFacade } from '../../navigation/app-route-facade';
import { ExpandableDynamicText } from '../../user-activity/expandable-dynamic-text';
import type { CommunityComment } from './community-comment';
import {
  resolveCommunityCommentAvatarUrl,
  resolveCommunityCommentDisplayName,
  resolveCommunityReplyTargetName,
} from './community-comment-people';
import styles from './community-comment-tile.module.css';

export interface CommunityCommentTileProps {
  readonly comment: CommunityComment;
  /**
   * Goes only to the resolvers of the avatar and the displayed name; what the viewer may do is not
   * decided here.
   */
  readonly viewer: CurrentUserProfile | null;
  /** A reply under a comment: a little smaller. */
  readonly compact?: boolean;
  /** The composer answers it. */
  readonly isAnswered: boolean;
  /**
   * Marks the like control alone as busy; the rest of the row stays as it is.
   */
  readonly isOperatingLike: boolean;
  /**
   * Adds a spinner beside the time and changes nothing else in the row.
   */
  readonly isDeleting: boolean;
  /** Nobody has commented before. */
  readonly isFirstComment?: boolean;
  /** Who wrote what all this is about. */
  readonly postAuthorId?: string | null;
  /**
   * The heart and the count follow `comment`, so a tap shows no change until the caller passes in
   * a changed comment.
   */
  readonly onLike: () => void;
  readonly onReply: () => void;
  readonly onTap: () => void;
  readonly onLongPress: () => void;
}

/** One comment, or one reply. */
export function CommunityCommentTile({
  comment,
  viewer,
  compact = false,
  isAnswered,
  isOperatingLike,
  isDeleting,
  isFirstComment = false,
  postAuthorId,
  onLike,
  onReply,
  onTap,
  onLongPress,
}: CommunityCommentTileProps) {
  const screen = useScreen();
  // Trimmed because it is compared with the trimmed `postAuthorId`: " 42" and "42" are the same
  // writer. A blank id gets neither the Author badge nor a profile to open.
  const writerId = comment.actorId.trim();
  // A deleted comment keeps its row and its `content`; it loses Reply, and its like control is
  // disabled.
  const isDeleted = comment.status === 'deleted';
  // When this is empty, the text starts without a lead.
  const name = resolveCommunityReplyTargetName(comment);
  // The lead is given twice below, as the plain string `leadText` and as the styled `lead`. Both
  // must spell the same characters, the narrow space U+2006 included, so change them together.
  const answers = pick('回复', 'Reply');
  // A count of 0 leaves its span empty: `0 > 0` gives false, which React doesn't draw, whereas a
  // bare 0 would appear as a digit. The First badge also needs `compact` to be false, so a reply
  // doesn't get it even if `isFirstComment` is set.
  return (
    <MvTapSurface
      // No button, since it holds some.
      role="article"
      className={isAnswered ? `${styles.row} ${styles.answered}` : styles.row}
      onTap={onTap}
      onLongPress={onLongPress}
    >
      <div className={compact ? `${styles.tile} ${styles.reply}` : styles.tile}>
        <MvAvatar
          url={resolveCommunityCommentAvatarUrl(comment, viewer)}
          size={compact ? 22 : 34}
          onTap={() => {
            // With a blank id or "0" a tap on the avatar does nothing.
            if (writerId && writerId !== '0') void AppRouteFacade.pushUserProfile(screen, writerId);
          }}
        />
        <div className={styles.body}>
          <div className={styles.title}>
            <span className={styles.name}>{resolveCommunityCommentDisplayName(comment, viewer)}</span>
            {postAuthorId?.trim() === writerId && writerId && (
              <span className={`${styles.badge} ${styles.author}`}>{pick('作者', 'Author')}</span>
            )}
          </div>
          <ExpandableDynamicText
            text={comment.content}
            lineHeight={compact ? '22px' : '18px'}
            leadText={name ? `${answers}\u2006${name}: ` : ''}
            lead={
              name && (
                <>
                  {answers}
                  {'\u2006'}
                  <span className={styles.whom}>{name}</span>
                  {': '}
                </>
              )
            }
          />
          <div className={styles.meta}>
            {formatFriendlyRelativeTime(comment.createdAt)}
            {!isDeleted && (
              <MvTapSurface className={styles.answer} onTap={onReply}>
                {pick('回复', 'Reply')}
              </MvTapSurface>
            )}
            {isDeleting && (
              <span className={styles.deleting}>
                <MvSpinner size={12} color="currentColor" />
              </span>
            )}
            <MvTapSurface
              className={comment.liked ? `${styles.like} ${styles.liked}` : styles.like}
              aria-label={pick('点赞', 'Like')}
              aria-pressed={comment.liked}
              busy={isOperatingLike}
              disabled={isDeleted}
              onTap={onLike}
            >
              <span className={styles.heart}>
                {comment.liked ? (
                  <MvSvg icon={AppSvgIcon.icFavoriteFilled} size={16} />
                ) : (
                  <MvSvg icon={AppSvgIcon.commentLikeDefault} size={16} color="currentColor" />
                )}
              </span>
              <span className={styles.count}>{comment.likeCount > 0 && comment.likeCount}</span>
            </MvTapSurface>
          </div>
          {isFirstComment && !compact && (
            <div className={`${styles.badge} ${styles.first}`}>{pick('首评', 'First')}</div>
          )}
        </div>
      </div>
    </MvTapSurface>
  );
}
