/** For how long one joins a club, and for how many diamonds. */
import { pick } from '@/core/l10n/pick';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';

const HALF_A_YEAR = 180;

/** Whole diamonds; 0 where the price can't be read. */
export const diamondPayAmountOf = ({ payAmount }: FanClubTierDto): number =>
  Math.trunc(Number(payAmount)) || 0;

/** Without an end. */
export const isForEver = ({ validDays }: FanClubTierDto): boolean => validDays === -1;

export function titleOfTier(tier: FanClubTierDto): string {
  if (tier.tierName) return tier.tierName;
  if (isForEver(tier)) return pick('永久', 'Permanent');
  return (tier.validDays ?? 0) < HALF_A_YEAR ? pick('30 天', '30 days') : pick('6 个月', '6 months');
}

/** The one that was chosen, if it is still offered, or else the one that the service recommends. */
export const chosenTierIn = (
  tiers: readonly FanClubTierDto[],
  chosen: FanClubTierDto | null,
): FanClubTierDto | null =>
  tiers.find(({ id }) => id === chosen?.id) ??
  tiers.find(({ recommended }) => recommended === 1) ??
  tiers[0] ??
  null;
