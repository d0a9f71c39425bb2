/*
 * Draws the bar over the mall results, with tabs for the order, a layout switch and the filter
 * button. It keeps no state: the selection comes in as props, and a tap is reported to the parent,
 * which answers with new props. The price tab stands for two orders and is selected for either.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallSearchSort } from '../../domain/mall-search';
import styles from './home-mall-search-results-toolbar.module.css';

export interface HomeMallSearchResultsToolbarProps {
  /**
   * Also put on the price arrows as data-sort, where a stylesheet can match the direction.
   */
  readonly sort: MallSearchSort;
  readonly isFiltering: boolean;
  /**
   * Called for a tab that is already selected too: tapping All twice reports 'all' twice.
   */
  readonly onSort: (sort: MallSearchSort) => void;
  /**
   * Carries no value, since the bar isn't told which layout is on.
   */
  readonly onToggleLayout: () => void;
  readonly onFilter: () => void;
}

/** Prices begin with the lowest, and each further tap turns them round. */
export function HomeMallSearchResultsToolbar({
  sort,
  isFiltering,
  onSort,
  onToggleLayout,
  onFilter,
}: HomeMallSearchResultsToolbarProps) {
  // From 'all' or 'sales' a tap gives 'cheap', then 'dear', then 'cheap' again; another tab leads
  // out of the price order.
  const isByPrice = sort === 'cheap' || sort === 'dear';
  return (
    <div className={styles.bar}>
      <div className={styles.tabs}>
        <SortTab label={pick('全部', 'All')} isSelected={sort === 'all'} onTap={() => onSort('all')} />
        <SortTab label={pick('销量', 'Sales')} isSelected={sort === 'sales'} onTap={() => onSort('sales')} />
        <MvTapSurface
          className={isByPrice ? `${styles.tab} ${styles.byPrice}` : styles.tab}
          aria-pressed={isByPrice}
          onTap={() => onSort(sort === 'cheap' ? 'dear' : 'cheap')}
        >
          <span className={styles.priced}>
            {pick('价格', 'Price')}
            <span className={styles.arrows} data-sort={sort}>
              <LineGlyph path="M20 66 50 36 80 66" strokeWidth={14} />
              <LineGlyph path="M20 36 50 66 80 36" strokeWidth={14} />
            </span>
          </span>
          <i />
        </MvTapSurface>
      </div>
      <MvTapSurface
        className={styles.layout}
        aria-label={pick('切换排列', 'Change the layout')}
        onTap={onToggleLayout}
      >
        <MvSvg icon={MvSvgIcon.cardSwitching} size={w(16)} color="#272727" />
      </MvTapSurface>
      <MvTapSurface
        className={isFiltering ? `${styles.filter} ${styles.filtering}` : styles.filter}
        onTap={onFilter}
      >
        {pick('筛选', 'Filter')}
        <MvSvg icon={MvSvgIcon.filter} size={w(16)} color="currentColor" />
      </MvTapSurface>
    </div>
  );
}

interface SortTabProps {
  readonly label: string;
  readonly isSelected: boolean;
  readonly onTap: () => void;
}

/**
 * For orders with one direction. The price tab is written out above because it needs arrows and a
 * tap that depends on the present order.
 */
function SortTab({ label, isSelected, onTap }: SortTabProps) {
  return (
    <MvTapSurface className={styles.tab} aria-pressed={isSelected} onTap={onTap}>
      {label}
      <i />
    </MvTapSurface>
  );
}
