/*
 * Small pieces the refund detail cards share: a label with its value, and a tappable card with an
 * arrow; both hold no state and leave data and navigation to the caller.
 */
import type { ReactNode } from 'react';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import cards from '../../../shop/presentation/mall-card.module.css';
import styles from './refund-cards.module.css';

/** What is known of a refund, by its name. */
export function DetailRow({ label, children }: { label: string; children: ReactNode }) {
  // The row is drawn even when its value is empty, so callers leave out the whole row instead.
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <span className={styles.value}>{children}</span>
    </div>
  );
}

/** A card that leads on. */
export function JumpCard({ title, onTap }: { title: string; onTap: () => void }) {
  // Joins the shared card look with this feature's jump style.
  return (
    <MvTapSurface className={`${cards.card} ${styles.jump}`} role="button" onTap={onTap}>
      {title}
      <MvSvg icon={AppSvgIcon.right} size={16} color={mvColor.textTertiary} />
    </MvTapSurface>
  );
}
