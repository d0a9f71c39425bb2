import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './waterfall-like-button.module.css';

export interface WaterfallLikeButtonProps {
  readonly likeCount: number;
  readonly liked: boolean;
  /** The service is being told. */
  readonly isBusy: boolean;
  readonly onTap?: (() => void) | undefined;
}

/** The small heart at a card's foot. */
export function WaterfallLikeButton({ likeCount, liked, isBusy, onTap }: WaterfallLikeButtonProps) {
  const label = pick('赞', 'Like');
  return (
    <MvTapSurface
      className={isBusy ? `${styles.button} ${styles.busy}` : styles.button}
      aria-label={likeCount > 0 ? `${label} ${likeCount}` : label}
      aria-pressed={liked}
      disabled={isBusy}
      onTap={onTap}
    >
      {liked ? (
        <MvSvg icon={AppSvgIcon.icFavoriteFilled} size={w(16)} />
      ) : (
        <MvSvg icon={AppSvgIcon.icLike} size={w(16)} color="currentColor" />
      )}
      {likeCount > 0 ? formatReadableCount(likeCount) : label}
    </MvTapSurface>
  );
}
