import { type ReactNode, useId } from 'react';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './mine-wallet-recharge-section.module.css';

export interface MineWalletRechargeSectionProps {
  /** As high as the card with the balance. */
  readonly header: ReactNode;
  readonly showTab?: boolean;
  readonly isLocked?: boolean;
  /** Stands on the panel. */
  readonly children: ReactNode;
}

/** A card, and a frosted panel that is pushed up over its foot and reaches down to the end of the page. */
export function MineWalletRechargeSection({
  header,
  showTab = true,
  isLocked = false,
  children,
}: MineWalletRechargeSectionProps) {
  return (
    <MvScrollView className={styles.section}>
      <div className={styles.header}>{header}</div>
      <div className={styles.panel} inert={isLocked}>
        {showTab && <MineWalletRechargePanelTab />}
        {children}
      </div>
    </MvScrollView>
  );
}

/** Where the card dips into the panel, in its own colours: the gradient is the card's, seen from here. */
function MineWalletRechargePanelTab() {
  const gradient = useId();
  const dip = 'M144 1C149.2 1 159.7 9 165.2 11 177.9 15.4 187.1 2.6 199 1';
  return (
    <svg className={styles.tab} viewBox="0 0 343 11" preserveAspectRatio="none" aria-hidden="true">
      <linearGradient id={gradient} gradientUnits="userSpaceOnUse" x1="0" y1="-117" x2="0" y2="78">
        <stop stopColor="#ff0c71" />
        <stop offset="1" stopColor="#ff5f8a" />
      </linearGradient>
      <path d={`${dip}V0H144Z`} fill={`url(#${gradient})`} />
      <path d={dip} fill="none" stroke="#ffffff" vectorEffect="non-scaling-stroke" />
    </svg>
  );
}
