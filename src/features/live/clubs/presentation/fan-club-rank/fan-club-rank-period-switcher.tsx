/*
 * Shows the two periods as tabs and reports taps. It keeps no selection itself: the look changes
 * when the caller hands back another `selected`.
 */
import { pick } from '@/core/l10n/pick';
import type { FanClubPlatformRankPeriod } from '@/shared/fan-club/fan-club-platform-rank-state';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './fan-club-rank-period-switcher.module.css';

export interface FanClubRankPeriodSwitcherProps {
  readonly selected: FanClubPlatformRankPeriod;
  /**
   * Also called for the tab that is selected already.
   */
  readonly onSelect: (period: FanClubPlatformRankPeriod) => void;
}

export function FanClubRankPeriodSwitcher({ selected, onSelect }: FanClubRankPeriodSwitcherProps) {
  const tab = (period: FanClubPlatformRankPeriod, label: string) => (
    <MvTapSurface
      role="tab"
      aria-selected={period === selected}
      className={styles.tab}
      onTap={() => onSelect(period)}
    >
      {label}
    </MvTapSurface>
  );
  // The period is a class name too, so 'daily' and 'monthly' must match the style sheet.
  return (
    <div role="tablist" className={`${styles.switcher} ${styles[selected]}`}>
      {tab('daily', pick('日榜', 'Daily'))}
      {tab('monthly', pick('月榜', 'Monthly'))}
    </div>
  );
}
