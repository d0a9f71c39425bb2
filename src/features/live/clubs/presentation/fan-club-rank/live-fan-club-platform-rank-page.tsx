/*
 * Opens the rank of all clubs as a page. It tells the controller that it has been entered, and
 * `LiveFanClubRankTab` in its body watches the same controller for what to show.
 */
import { useEffect } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import type { FanClubPlatformRankPeriod } from '@/shared/fan-club/fan-club-platform-rank-state';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { fanClubPlatformRankControllerProvider } from './fan-club-platform-rank-controller';
import { LiveFanClubRankTab } from './live-fan-club-rank-tab';

/** All fan clubs by what their members have done for them, today and this month. */
export function LiveFanClubPlatformRankPage({
  params: { period },
}: PageProps<{ period?: FanClubPlatformRankPeriod }>) {
  const rank = useHandle(fanClubPlatformRankControllerProvider);
  // Without a `period` the controller stays on the one it has. Another `period` on the same page
  // counts as a new entry.
  useEffect(() => afterFrame(() => void rank.enterPlatformRankPage(period)), [rank, period]);
  return (
    <MvAppScaffold
      title={pick('真爱团排名', 'Fan Club Rankings')}
      backgroundMode="fanClubRank"
      backgroundColor="#f1f2f6"
      body={<LiveFanClubRankTab />}
    />
  );
}
