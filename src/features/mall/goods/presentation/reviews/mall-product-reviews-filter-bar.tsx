/*
 * Draws a chip for each review filter, labelled with its count. Placeholders stand there until the
 * statistics arrive or fail; after a failure the chips come without numbers, so filtering doesn't
 * depend on the counts. The selection belongs to the parent, and a chip only reports its filter.
 */
import { pick } from '@/core/l10n/pick';
import type { AsyncValue } from '@/core/state/async-value';
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { h, r, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductReviewStats } from '../../../shop/domain/review';
import styles from './mall-product-reviews-filter-bar.module.css';
import { type ReviewFilter, reviewFilters } from './product-reviews';

interface MallProductReviewsFilterBarProps {
  readonly stats: AsyncValue<MallProductReviewStats>;
  readonly selected: ReviewFilter;
  readonly onSelect: (filter: ReviewFilter) => void;
}

/** The kinds of reviews, with how many there are of each. */
export function MallProductReviewsFilterBar({ stats, selected, onSelect }: MallProductReviewsFilterBarProps) {
  // Data is enough for the chips whatever the status, so counts that are still held stay in view.
  return (
    <div className={styles.bar}>
      {reviewFilters.map((filter) =>
        stats.data || stats.status === 'error' ? (
          <MvTapSurface
            key={filter}
            className={styles.chip}
            role="button"
            aria-pressed={filter === selected}
            onTap={() => onSelect(filter)}
          >
            <Label filter={filter} stats={stats.data} />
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
  readonly label: (count: string) => string;
}

/**
 * Keyed by the filter's own value. The order here has no effect, as the chips follow
 * reviewFilters.
 */
const kinds: Readonly<Record<ReviewFilter, Kind>> = {
  [-1]: { count: ({ number }) => number, label: (n) => pick(`全部 ${n}`, `All ${n}`) },
  3: { count: ({ picNumber }) => picNumber, label: (n) => pick(`图片 ${n}`, `Photos/Videos ${n}`) },
  0: { count: ({ praiseNumber }) => praiseNumber, label: (n) => pick(`好评 ${n}`, `Positive (${n})`) },
  1: { count: ({ secondaryNumber }) => secondaryNumber, label: (n) => pick(`中评 ${n}`, `Neutral (${n})`) },
  2: { count: ({ negativeNumber }) => negativeNumber, label: (n) => pick(`差评 ${n}`, `Negative ${n}`) },
};

interface LabelProps {
  readonly filter: ReviewFilter;
  readonly stats: MallProductReviewStats | undefined;
}

/**
 * Without counts the label is built around nothing and its tail cut off: "Positive ()" becomes
 * "Positive".
 */
function Label({ filter, stats }: LabelProps) {
  const { count, label } = kinds[filter];
  // Without the counts it still chooses.
  if (!stats) return label('').replace(/[ ()]+$/, '');
  const number = String(count(stats));
  // Splits the label at its number to give that a span of its own: "Positive (12)" yields
  // "Positive (" and ")". This needs a label without digits of its own, or the split could fall in
  // the wrong place.
  const [before, after] = label(number).split(number);
  return (
    <>
      {before}
      <span>{number}</span>
      {after}
    </>
  );
}
