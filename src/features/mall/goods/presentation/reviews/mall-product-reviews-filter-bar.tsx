import { pick } from '@/core/l10n/pick';
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { h, r, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductReviewStats } from '../../../shop/domain/review';
import styles from './mall-product-reviews-filter-bar.module.css';
import { type ReviewFilter, reviewFilters } from './product-reviews';

interface MallProductReviewsFilterBarProps {
  readonly stats: MallProductReviewStats | undefined;
  readonly selected: ReviewFilter;
  readonly onSelect: (filter: ReviewFilter) => void;
}

/** The kinds of reviews, with how many there are of each. */
export function MallProductReviewsFilterBar({ stats, selected, onSelect }: MallProductReviewsFilterBarProps) {
  return (
    <div className={styles.bar}>
      {reviewFilters.map((filter) =>
        stats ? (
          <MvTapSurface
            key={filter}
            className={styles.chip}
            role="button"
            aria-pressed={filter === selected}
            onTap={() => onSelect(filter)}
          >
            <Label filter={filter} stats={stats} />
          </MvTapSurface>
        ) : (
          <MvSkeleton key={filter} width={w(64)} height={h(28)} borderRadius={r(6)} />
        ),
      )}
    </div>
  );
}

interface Kind {
  readonly count: (stats: MallProductReviewStats) => number;
  readonly label: (count: number) => string;
}

const kinds: Readonly<Record<ReviewFilter, Kind>> = {
  [-1]: { count: ({ number }) => number, label: (n) => pick(`全部 ${n}`, `All ${n}`) },
  3: { count: ({ picNumber }) => picNumber, label: (n) => pick(`图片 ${n}`, `Photos/Videos ${n}`) },
  0: { count: ({ praiseNumber }) => praiseNumber, label: (n) => pick(`好评 ${n}`, `Positive (${n})`) },
  1: { count: ({ secondaryNumber }) => secondaryNumber, label: (n) => pick(`中评 ${n}`, `Neutral (${n})`) },
  2: { count: ({ negativeNumber }) => negativeNumber, label: (n) => pick(`差评 ${n}`, `Negative ${n}`) },
};

function Label({ filter, stats }: { readonly filter: ReviewFilter; readonly stats: MallProductReviewStats }) {
  const count = kinds[filter].count(stats);
  const [before, after] = kinds[filter].label(count).split(String(count));
  return (
    <>
      {before}
      <span>{count}</span>
      {after}
    </>
  );
}
