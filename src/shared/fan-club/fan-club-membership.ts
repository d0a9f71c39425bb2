/** Whether somebody belongs to a fan club, and for how long. */
import { clock } from '@/core/async/clock';
import type { FanClubHomeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** A membership that ends so late has no end. */
const FOR_EVER = parseBackendDateTime('2099-01-01 00:00:00') ?? new Date(0);
const EXPIRED = 2;

export function isFanClubPermanentMember(expireTime: string | null): boolean {
  const end = parseBackendDateTime(expireTime);
  return end !== null && end >= FOR_EVER;
}

/** By what the service says, or else by the time. */
export function isFanClubExpiredMember(expireTime: string | null, status: number | null = null): boolean {
  if (status === 1 || status === EXPIRED) return status === EXPIRED;
  const end = parseBackendDateTime(expireTime);
  return end !== null && end.getTime() < clock.now();
}

/** Gifts for members can be sent by this user. */
export const isActiveMemberForGiftUnlock = ({ isMember, memberExpireTime }: FanClubHomeDto): boolean =>
  isMember === true && !isFanClubExpiredMember(memberExpireTime);
