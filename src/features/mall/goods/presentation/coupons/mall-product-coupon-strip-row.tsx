/*
 * Draws a row with the first few coupons as short texts, an optional label before them and a word
 * with an arrow after them. The texts come from formatMallProductCouponLine, while the parent owns
 * the list and decides through onTap what opens.
 */
import type { CSSProperties } from 'react';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductCouponBrief } from '../../../shop/domain/coupon';
import { formatMallProductCouponLine } from './format-mall-product-coupon-line';
import styles from './mall-product-coupon-strip-row.module.css';

/**
 * Of five coupons the first three are drawn, in the order of the list, so whoever passes it
 * decides which ones are seen.
 */
const MOST_CHIPS = 3;

export interface MallProductCouponStripRowProps {
  readonly coupons: readonly MallProductCouponBrief[];
  readonly leadingLabel?: string;
  /**
   * Has no effect without a leadingLabel, as the span that would wear it isn't drawn.
   */
  readonly leadingLabelStyle?: CSSProperties;
  /** What a tap leads to, in a word. */
  readonly trailingText: string;
  /**
   * The row is a single tap surface; the coupons in it have no taps of their own.
   */
  readonly onTap: () => void;
  readonly padding?: Length;
}

/** What the first coupons of a list give, and the way to all of them. Without any it isn't there. */
export function MallProductCouponStripRow({
  coupons,
  leadingLabel,
  leadingLabelStyle,
  trailingText,
  onTap,
  padding,
}: MallProductCouponStripRowProps) {
  // Returns before the surface is made, so no padding or arrow is left behind and a parent can
  // pass an empty list unchecked.
  if (coupons.length === 0) return null;
  return (
    <MvTapSurface className={styles.row} style={{ padding }} onTap={onTap}>
      {leadingLabel && (
        <span className={styles.leading} style={leadingLabelStyle}>
          {leadingLabel}
        </span>
      )}
      <span className={styles.chips}>
        {coupons.slice(0, MOST_CHIPS).map((coupon) => (
          <span key={coupon.couponId} className={styles.chip}>
            {formatMallProductCouponLine(coupon)}
          </span>
        ))}
      </span>
      <span className={styles.trailing}>{trailingText}</span>
      <MvSvg icon={MvSvgIcon.rightArrow} size={14} color={mvColor.textTertiary} />
    </MvTapSurface>
  );
}
