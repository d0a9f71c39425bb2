/*
 * Draws a label with its value as one row. Whether `onTap` is given decides everything else: the
 * tap, the arrow and the extra class come and go together.
 */
import type { ReactNode } from 'react';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './checkout-row.module.css';

export interface CheckoutRowProps {
  readonly label: string;
  readonly value: ReactNode;
  /** Brings the arrow. */
  readonly onTap?: () => void;
}

/** Something that belongs to the order, and maybe the way to change it. */
export function CheckoutRow({ label, value, onTap }: CheckoutRowProps) {
  // All three hang on the same `onTap`, so a row that can't be changed doesn't look as if it
  // could.
  return (
    <MvTapSurface className={styles.row} onTap={onTap}>
      <span className={styles.label}>{label}</span>
      <span className={`${styles.value} ${onTap ? styles.open : ''}`}>{value}</span>
      {onTap && <MvSvg icon={MvSvgIcon.rightArrow} size={12} color={mvColor.textTertiary} />}
    </MvTapSurface>
  );
}
