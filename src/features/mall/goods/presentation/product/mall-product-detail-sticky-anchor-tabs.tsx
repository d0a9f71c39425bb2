/*
 * Draws the three tabs of a product's page and reports a tap by its index. It keeps no state, so a
 * tap shows only once the parent passes in another selected index.
 */
import { pick } from '@/core/l10n/pick';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mall-product-detail-sticky-anchor-tabs.module.css';

interface MallProductDetailStickyAnchorTabsProps {
  readonly selected: number;
  readonly onSelect: (index: number) => void;
}

/** The ways to the page's sections: 0 the product, 1 its reviews, 2 its description. */
export function MallProductDetailStickyAnchorTabs({
  selected,
  onSelect,
}: MallProductDetailStickyAnchorTabsProps) {
  // A name's place here is the index that onSelect reports, so the order must match the parent's
  // sections.
  const names = [pick('商品', 'Product'), pick('评论', 'Reviews'), pick('详情', 'Details')];
  return (
    <div className={styles.tabs} role="tablist">
      {names.map((name, index) => (
        <MvTapSurface
          key={name}
          className={styles.tab}
          role="tab"
          aria-selected={index === selected}
          onTap={() => onSelect(index)}
        >
          {name}
        </MvTapSurface>
      ))}
    </div>
  );
}
