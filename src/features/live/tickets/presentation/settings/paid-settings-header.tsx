/*
 * Draws the top of the sheet: a tab bar and a chip that leads to the list of buyers. Both are
 * given the same PagerController, and the chip words itself after the tab that the pager is nearer
 * to.
 */
import { useSyncExternalStore } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import type { PagerController } from '@/uikit/pager/pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './paid-settings-header.module.css';

export interface LiveStreamingPaidSettingsHeaderProps {
  readonly pages: PagerController;
  readonly onPaidList: () => void;
}

/** The two tickets, and the way to those who have bought them. */
export function LiveStreamingPaidSettingsHeader({ pages, onPaidList }: LiveStreamingPaidSettingsHeaderProps) {
  // The order must match the pages of the pager: 0 is the ticket, 1 the monthly one. The labels
  // serve as keys, so they must differ.
  const tabs = [pick('门票设置', 'Ticket settings'), pick('月票设置', 'Monthly ticket')];
  return (
    <div className={styles.header}>
      <MvTabBar
        type="custom"
        controller={pages}
        tabs={tabs.map((label) => (
          <span key={label} className={styles.label}>
            {label}
          </span>
        ))}
        height={h(38)}
        padding={`0 ${w(24)}`}
        labelPadding="0"
        labelStyle={{ fontSize: sp(14), fontWeight: 500 }}
        unselectedLabelStyle={{ fontSize: sp(14), fontWeight: 400, color: mvColor.textTertiary }}
        indicatorColor="var(--ticket-accent)"
        indicatorWidth={w(8)}
        indicatorHeight={2}
        indicatorRadius={1}
      />
      <PaidListChip pages={pages} onTap={onPaidList} />
    </div>
  );
}

function PaidListChip({ pages, onTap }: { readonly pages: PagerController; readonly onTap: () => void }) {
  // At 0.4 the chip still speaks of the session, from 0.5 on of the month.
  const isPastMiddle = () => pages.position.value >= 0.5;
  // The snapshot is a boolean, so a moving position renders the chip anew only when the middle is
  // crossed, not at each step.
  const isMonthly = useSyncExternalStore((tell) => pages.position.listen(tell), isPastMiddle);
  return (
    <MvTapSurface className={styles.chip} onTap={onTap}>
      {isMonthly ? pick('月票付费列表', 'Monthly paid list') : pick('本场付费列表', 'Session paid list')}
      <MvSvg icon={AppSvgIcon.rightArrow} size={w(12)} color="#fff" />
    </MvTapSurface>
  );
}
