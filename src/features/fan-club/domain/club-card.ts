/** What the card of a membership says. */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import type { FanClubMyItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { progressOf } from '@/shared/fan-club/cards/club-growth';
import { isFanClubExpiredMember, isFanClubPermanentMember } from '@/shared/fan-club/fan-club-membership';

export type CardItem = Pick<
  FanClubMyItemDto,
  | 'anchorId'
  | 'clubName'
  | 'anchorAvatarUrl'
  | 'clubLevel'
  | 'badgeThemeColor'
  | 'clubTotalGrowthValue'
  | 'clubNextLevelGrowthValue'
  | 'nextLevelNeedGrowthValue'
  | 'isMaxClubLevel'
  | 'continuousActiveDays'
  | 'expireTime'
  | 'status'
  | 'liveRoomId'
>;

type Term = Pick<CardItem, 'expireTime' | 'status'>;

export const isExpired = ({ expireTime, status }: Term) => isFanClubExpiredMember(expireTime, status);

/** A membership without an end needs nothing. */
export const canBePaid = (term: Term) => isExpired(term) || !isFanClubPermanentMember(term.expireTime);

/**
 * The order matters: a membership that has run out says so before its date is looked at, so status
 * 2 with a day in 2031 still reads as expired.
 */
export function validityOf(term: Term): string {
  if (isExpired(term)) return pick('已到期', 'Expired');
  if (isFanClubPermanentMember(term.expireTime)) return pick('有效期：永久', 'Valid period: Permanent');
  const time = term.expireTime?.trim();
  // Null and blank times alike give no words at all.
  if (!time) return '';
  const end = parseBackendDateTime(time);
  // A time that can't be parsed is still shown by its first ten characters: "2031/05/06 12:00"
  // gives "2031/05/06".
  const day = end ? formatAbsoluteDate(end) : time.slice(0, 10);
  return pick(`有效期至${day}`, `Valid until ${day}`);
}

/** How far a club is on its way to the next level. */
export function intimacyOf(item: CardItem) {
  const total = item.clubTotalGrowthValue ?? 0;
  // The second field counts when the first is null or undefined; a 0 in the first stays 0.
  const next = item.clubNextLevelGrowthValue ?? item.nextLevelNeedGrowthValue;
  // Passing a boolean keeps growthOf from its own default, so an unknown next level isn't taken
  // for the highest here.
  return growthOf(total, next, item.isMaxClubLevel === true);
}

/**
 * Callers that leave isHighest out get it from next: null, or anything below 1, means that no
 * level is left to reach.
 */
export function growthOf(total: number, next: number | null, isHighest = (next ?? 0) < 1) {
  // Growth beyond the goal gives 0 rather than a negative number: 21000 of 20000 leaves 0, and
  // isNear is then false.
  const left = isHighest ? 0 : Math.max(0, (next ?? 0) - total);
  return {
    ...progressOf({ total, next, isHighest }),
    isHighest,
    left: formatReadableCount(left),
    isNear: left > 0,
  };
}

export const highestLevel = () => pick('您的亲密等级已经满级', 'Your intimacy level is already maxed out');
