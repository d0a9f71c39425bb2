/*
 * Draws the rows of a price summary: a sum with a label, a discount and a plain text value. The
 * three share one row style, and the money rows leave the formatting to `MvPrice`. Text colour
 * comes from the stylesheet, because both price styles inherit it.
 */
import type { ReactNode } from 'react';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import styles from './mall-price-rows.module.css';

export interface MallMoneyRowProps {
  readonly label: string;
  /** Stands small behind the label. */
  readonly subtitle?: string;
  /**
   * Stands inside the label, after the subtitle, and not beside the price.
   */
  readonly trailing?: ReactNode;
  readonly amount: number;
  /** The sum that matters. */
  readonly strong?: boolean;
}

/** A line of what makes up a price. */
export function MallMoneyRow({ label, subtitle, trailing, amount, strong = false }: MallMoneyRowProps) {
  return (
    <div className={`${styles.row} ${strong ? styles.strong : ''}`}>
      <span className={styles.label}>
        {label}
        {subtitle && <small> {subtitle}</small>}
        {trailing}
      </span>
      <MvPrice price={amount} style={strong ? TOTAL : AMOUNT} />
    </div>
  );
}

/** What is taken off. */
export function MallDiscountMoneyRow({ label, amount }: { label: string; amount: number }) {
  // The minus is plain text before the price, so `amount` is the size of the discount: pass 5 to
  // show 5 taken off, not -5.
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <span className={styles.discount}>
        -<MvPrice price={amount} style={AMOUNT} />
      </span>
    </div>
  );
}

export function MallTextInfoRow({ label, value }: { label: string; value: ReactNode }) {
  return (
    <div className={styles.row}>
      <span className={styles.name}>{label}</span>
      <span className={styles.value}>{value}</span>
    </div>
  );
}

/**
 * `color` comes after the spread so that it replaces any colour of the theme's text style. Without
 * it the colours set on the row or on the discount would not reach the price.
 */
const AMOUNT = { ...mvText.bodyMedium, fontWeight: 600, color: 'inherit' };
const TOTAL = { ...mvText.h2, color: 'inherit' };
