/*
 * Lays out the head of a product's text: the price line, the name, a coupon row and the chosen
 * variant. It is all derived from the props, and rows that don't apply are left out. Taps on the
 * last two rows are handed up to the page, which opens the sheets and passes the product back in
 * with the new choice.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTag } from '@/uikit/common/tag/mv-tag';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { sp } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductCouponBrief } from '../../../shop/domain/coupon';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { MallProductCouponStripRow } from '../coupons/mall-product-coupon-strip-row';
import styles from './mall-product-detail-info-section.module.css';

/** Kinds of products that no coupon is good for. */
const WITHOUT_COUPONS = [2, 3, 5];

/**
 * These styles are built once, outside the component, so each render hands MvPrice the same
 * objects.
 */
const PRICE = { fontSize: sp(24), fontWeight: 600, color: '#ff2741' };
const SMALL = { fontSize: sp(14), fontWeight: 600 };
const BEFORE = { fontSize: sp(12), fontWeight: 400, color: '#9e9e9e', textDecoration: 'line-through' };

interface MallProductDetailInfoSectionProps {
  /** With the variant that was last chosen. */
  readonly product: MallProductDetailPageData;
  /**
   * The page also passes an empty list while the coupons are still loading, so empty doesn't prove
   * that there are none.
   */
  readonly coupons: readonly MallProductCouponBrief[];
  readonly onCoupons: () => void;
  readonly onSpecification: () => void;
}

/** What it costs, what it is called, what is taken off and which variant is chosen. */
export function MallProductDetailInfoSection({
  product,
  coupons,
  onCoupons,
  onSpecification,
}: MallProductDetailInfoSectionProps) {
  // The list price may be null, and is struck through only if it is higher: 80 next to a price of
  // 60 is shown, 60 next to 60 isn't. A count of 0 sold is left out too.
  const { price, listPrice, soldNum, prodName, prodType, skuChoices, selectedSkuLabel } = product;
  // A single variant without a label leaves nothing to choose or to name, so the row goes. A
  // single one with a label keeps it, and so do two without labels.
  const hasChoice = skuChoices.length > 1 || skuChoices.some(({ label }) => label);
  return (
    <div className={styles.info}>
      <div className={styles.price}>
        <MvPrice price={price} style={PRICE} symbolStyle={SMALL} decimalStyle={SMALL} exactStyles />
        {listPrice !== null && listPrice > price && (
          <MvPrice price={listPrice} style={BEFORE} exactStyles symbolGap={0} />
        )}
        {soldNum > 0 && <span className={styles.sold}>{pick(`已售${soldNum}`, `Sold ${soldNum}`)}</span>}
      </div>
      <h1 className={styles.name}>{prodName}</h1>
      {!WITHOUT_COUPONS.includes(prodType) && (
        <MallProductCouponStripRow
          coupons={coupons}
          trailingText={pick('领券', 'Get coupons')}
          onTap={onCoupons}
        />
      )}
      {hasChoice && (
        <MvTapSurface className={styles.chosen} onTap={onSpecification}>
          <span className={styles.label}>{pick('已选', 'Selected')}</span>
          <span className={styles.value}>
            <MvTag
              label={selectedSkuLabel || pick('请选择规格', 'Select options')}
              shape="square"
              maxLines={1}
            />
          </span>
          <MvSvg icon={MvSvgIcon.rightArrow} size={14} color={mvColor.textTertiary} />
        </MvTapSurface>
      )}
    </div>
  );
}
