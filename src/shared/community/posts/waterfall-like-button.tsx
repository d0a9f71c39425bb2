import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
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
      busy={isBusy}
      onTap={onTap}
    >
      <Heart isFull={liked} />
      {likeCount > 0 ? formatReadableCount(likeCount) : label}
    </MvTapSurface>
  );
}

const OUTLINE =
  'M178 40c-21 0-39 9-50 24-11-15-29-24-50-24a62 62 0 0 0-62 62c0 70 104 127 108 129a8 8 0 0 0 8 0c4-2 108-59 108-129a62 62 0 0 0-62-62ZM128 215c-18-11-96-59-96-113a46 46 0 0 1 46-46c19 0 36 10 43 27a8 8 0 0 0 14 0c7-17 24-27 43-27a46 46 0 0 1 46 46c0 54-78 102-96 113Z';
const FULL =
  'M128 224C91 197 21 149 21 91 21 55 48 32 78 32c21 0 39 11 50 29 11-18 29-29 50-29 30 0 57 23 57 59 0 58-70 106-107 133Z';

/** The same as the icons `icLike` and `icFavoriteFilled`, which the browser would lay out anew for each card of a feed. */
function Heart({ isFull }: { readonly isFull: boolean }) {
  return (
    <svg aria-hidden="true" className={styles.heart} viewBox="0 0 256 256">
      {isFull ? <path d={FULL} fill="#ff4d7d" /> : <path d={OUTLINE} fill="currentColor" />}
    </svg>
  );
}
