/*
 * Shows the rank once the controller has data, and until then a loading sign or an error. Switcher
 * and pager don't know each other: both report to `selectPeriod`, and the selected period that
 * comes back moves them. This settles because the controller ignores the period it is on, and the
 * pager is moved only when it stands elsewhere.
 */
import { useEffect, useLayoutEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type {
  FanClubPlatformRankPeriod,
  FanClubPlatformRankState,
} from '@/shared/fan-club/fan-club-platform-rank-state';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { fanClubPlatformRankControllerProvider } from './fan-club-platform-rank-controller';
import { FanClubRankPeriodBody } from './fan-club-rank-period-body';
import { FanClubRankPeriodSwitcher } from './fan-club-rank-period-switcher';
import styles from './live-fan-club-rank-tab.module.css';

/**
 * The order of the pages, which has to be that of the tabs in the switcher.
 */
const PERIODS: readonly FanClubPlatformRankPeriod[] = ['daily', 'monthly'];

export function LiveFanClubRankTab() {
  const { data: state, status } = useWatch(fanClubPlatformRankControllerProvider);
  // Data goes first, so clubs stay on screen whatever the status says.
  if (state) return <Content state={state} />;
  return (
    <div className={styles.middle}>
      {status === 'error' ? (
        <MvTypography
          tone="secondary"
          text={pick('操作失败，请稍后重试', 'Operation failed, please try again later')}
        />
      ) : (
        <MvLoadingIndicator />
      )}
    </div>
  );
}

/** A tap on the switcher turns the pages, and a finger on the pages turns the switcher. */
function Content({
  state: { selectedPeriod, rankItemsByPeriod },
}: {
  readonly state: FanClubPlatformRankState;
}) {
  const rank = useHandle(fanClubPlatformRankControllerProvider);
  const selected = PERIODS.indexOf(selectedPeriod);
  const pages = usePagerController(selected);
  // After a tap on the month the index is still 0 and `selected` is 1, so the page is turned.
  // After a swipe both are 1 already and nothing moves.
  useLayoutEffect(() => {
    if (pages.index !== selected) void pages.animateTo(selected);
  }, [pages, selected]);
  useEffect(
    () => pages.listen(() => void rank.selectPeriod(PERIODS[pages.index] as FanClubPlatformRankPeriod)),
    [pages, rank],
  );
  // A period without an entry in `rankItemsByPeriod` gives its page undefined, which makes it
  // wait.
  return (
    <div className={styles.tab}>
      <FanClubRankPeriodSwitcher
        selected={selectedPeriod}
        onSelect={(period) => void rank.selectPeriod(period)}
      />
      <div className={styles.pages}>
        <Pager
          controller={pages}
          count={PERIODS.length}
          page={(index) => (
            <FanClubRankPeriodBody items={rankItemsByPeriod[PERIODS[index] as FanClubPlatformRankPeriod]} />
          )}
        />
      </div>
    </div>
  );
}
