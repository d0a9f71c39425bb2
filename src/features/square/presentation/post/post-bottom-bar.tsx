/*
 * Draws the bar with an entry for writing a comment, a like chip and a comment chip. It holds no
 * state: counts, the liked flag and the like action come in with the reactions, while comment taps
 * go out through the two callbacks. Both chips are drawn by one component, and only the like chip
 * has an on state and a busy state.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import type { usePostReactions } from '@/shared/community/posts/use-post-reactions';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './post-bottom-bar.module.css';

interface PostBottomBarProps {
  readonly reactions: ReturnType<typeof usePostReactions>;
  readonly onComment: () => void;
  /**
   * Kept apart from onComment: this one belongs to the chip with the number, the other to the text
   * entry.
   */
  readonly onCommentCountTap: () => void;
}

/** What the viewer can say and do to the post. */
export function PostBottomBar({ reactions, onComment, onCommentCountTap }: PostBottomBarProps) {
  const { likeCount, liked, isLiking, like, commentTotal } = reactions;
  return (
    <div className={styles.bar}>
      <MvTapSurface className={styles.entry} onTap={onComment}>
        {pick('说点什么...', 'Say something...')}
      </MvTapSurface>
      <Chip
        icon={liked ? AppSvgIcon.icFavoriteFilled : AppSvgIcon.icLike}
        isOn={liked}
        count={likeCount}
        label={pick('点赞', 'Like')}
        isBusy={isLiking}
        onTap={like}
      />
      <Chip
        icon={AppSvgIcon.icComment30px}
        count={commentTotal}
        label={pick('评论', 'Comment')}
        onTap={onCommentCountTap}
      />
    </div>
  );
}

interface ChipProps {
  readonly icon: MvSvgIconSource;
  /** Drawn in its own colours then, and said of it. */
  readonly isOn?: boolean;
  /**
   * The full number goes into the accessible label, while the visible text goes through
   * formatReadableCount.
   */
  readonly count: number;
  readonly label: string;
  readonly isBusy?: boolean;
  readonly onTap: () => void;
}

/**
 * The comment chip passes no isOn, so aria-pressed stays undefined and it isn't presented as a
 * toggle; the like chip passes its flag in both states. An icon that isn't on is drawn in
 * currentColor and so follows the chip's text colour.
 */
function Chip({ icon, isOn, count, label, isBusy = false, onTap }: ChipProps) {
  return (
    <MvTapSurface
      className={isBusy ? `${styles.chip} ${styles.busy}` : styles.chip}
      aria-label={`${label} ${count}`}
      aria-pressed={isOn}
      busy={isBusy}
      onTap={onTap}
    >
      {isOn ? <MvSvg icon={icon} size={w(30)} /> : <MvSvg icon={icon} size={w(30)} color="currentColor" />}
      {formatReadableCount(count)}
    </MvTapSurface>
  );
}
