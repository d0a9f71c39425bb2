/** What an anchor sees on the pages of their own club, each read when somebody looks. Nothing before the club is open. */
import type { FanClubManageCurrentRankDto } from '@/core/network/api/fan-club/fan-club-dto';
import { provideAsync, provideAsyncFamily, type Ref } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import type { FanClubPlatformRankPeriod } from './fan-club-platform-rank-state';
import { fanClubRepositoryProvider } from './fan-club-repository';

const own = { of: 'account' } as const;

const clubs = (ref: Ref) => ref.handle(fanClubRepositoryProvider);

export const fanClubDashboardProvider = provideAsyncFamily(
  'fanClubDashboardProvider',
  (ref, anchorId: string) => clubs(ref).getDashboard({ anchorId }),
  own,
);

export const fanClubManageDataTabProvider = provideAsyncFamily(
  'fanClubManageDataTabProvider',
  (ref, anchorId: string) => clubs(ref).getManageDataTab({ anchorId }),
  own,
);

export const fanClubManageLevelTabProvider = provideAsyncFamily(
  'fanClubManageLevelTabProvider',
  (ref, anchorId: string) => clubs(ref).getManageLevelTab({ anchorId }),
  own,
);

export const fanClubManageSettingsTabProvider = provideAsyncFamily(
  'fanClubManageSettingsTabProvider',
  (ref, anchorId: string) => clubs(ref).getManageSettingsTab({ anchorId }),
  own,
);

/** What every club has to reach for its levels. */
export const fanClubClubLevelsProvider = provideAsync('fanClubClubLevelsProvider', (ref) =>
  clubs(ref).getClubLevels(),
);

interface CurrentRank {
  /** Null for the user's own club. */
  readonly anchorId: string | null;
  readonly period: FanClubPlatformRankPeriod;
}

/** Where a club stands among all. Null when nobody can say. */
export const fanClubPlatformCurrentRankProvider = provideAsyncFamily<
  CurrentRank,
  FanClubManageCurrentRankDto | null
>('fanClubPlatformCurrentRankProvider', async (ref, { anchorId, period }) => {
  const id = anchorId ?? ref.watch(currentUserIdProvider);
  return id
    ? clubs(ref)
        .getPlatformClubRankCurrent(id, period)
        .catch(() => null)
    : null;
});
