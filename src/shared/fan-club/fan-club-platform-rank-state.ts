import type { FanClubClubRankItem } from './fan-club-club-rank-item';

export type FanClubPlatformRankPeriod = 'daily' | 'monthly';

/** The service's numbers for them. */
export const periodTypes: Readonly<Record<FanClubPlatformRankPeriod, number>> = { daily: 1, monthly: 3 };

/** The rank of all fan clubs, as far as somebody has looked at it. */
export interface FanClubPlatformRankState {
  readonly selectedPeriod: FanClubPlatformRankPeriod;
  readonly rankItemsByPeriod: Readonly<
    Partial<Record<FanClubPlatformRankPeriod, readonly FanClubClubRankItem[]>>
  >;
}
