/*
 * Renders the last line of a post: when it was published, and a like button with its count. It
 * keeps no state: `liked`, `likeCount` and `busy` come from the caller and a tap only calls
 * `onLikeTap`, so icon and number change once the caller passes new values.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { formatFriendlyRelativeTime } from '@/core/time/relative-time';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './user-dynamic-action-footer.module.css';

export interface UserDynamicActionFooterProps {
  readonly publishTime: Date | null;
  readonly likeCount: number;
  /**
   * Decides the icon, the extra class and `aria-pressed` together, so that what is seen and what a
   * screen reader says agree.
   */
  readonly liked: boolean;
  /** A like is on its way; until it has arrived there is no other. */
  readonly busy: boolean;
  readonly onLikeTap: () => void;
}

export function UserDynamicActionFooter({
  publishTime,
  likeCount,
  liked,
  busy,
  onLikeTap,
}: UserDynamicActionFooterProps) {
  return (
    <footer className={styles.footer}>
      <span className={styles.time}>{formatFriendlyRelativeTime(publishTime)}</span>
      <MvTapSurface
        className={liked ? `${styles.like} ${styles.liked}` : styles.like}
        aria-label={pick('点赞', 'Like')}
        aria-pressed={liked}
        busy={busy}
        onTap={onLikeTap}
      >
        <MvSvg
          icon={liked ? AppSvgIcon.icFavoriteFilled : AppSvgIcon.icFavorite}
          size={w(16)}
          color="currentColor"
        />
        {formatReadableCount(likeCount)}
      </MvTapSurface>
    </footer>
  );
}
