/** Whom a decision about order in a room is about, and how long it lasts. */
import { clock } from '@/core/async/clock';
import type { LivePunishStatusVo } from '@/core/network/api/live/live-audience-dto';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** The messaging cloud puts "u_" before the ids of users. */
export const normalizeLiveModerationUserId = (id: string | null | undefined): string =>
  (id ?? '')
    .trim()
    .replace(/^u_(?=.)/i, '')
    .trim();

/** Users go by their id, and by another one in their profile. */
export function isLiveModerationSelfTarget(
  targetId: string | null,
  ...ownIds: readonly (string | null | undefined)[]
): boolean {
  const target = normalizeLiveModerationUserId(targetId);
  return target !== '' && ownIds.some((id) => normalizeLiveModerationUserId(id) === target);
}

/** News of somebody's free tickets: without a name it is about everybody. */
export const shouldConsumeTicketFreeGrantChanged = (
  targetId: string | null,
  ...ownIds: readonly (string | null | undefined)[]
): boolean => !targetId?.trim() || isLiveModerationSelfTarget(targetId, ...ownIds);

/** In milliseconds since the epoch; null for somebody who may talk, or may not until the broadcast is over. */
export function resolveMutedUntilFromPunishStatus({
  banned,
  timeBanned,
  activePunishList,
}: LivePunishStatusVo): number | null {
  if (banned && !timeBanned) return null;
  const ends = activePunishList.map(({ endTime }) => parseBackendDateTime(endTime)?.getTime() ?? 0);
  const last = Math.max(0, ...ends);
  return last > clock.now() ? last : null;
}

/** May not talk until the broadcast is over. */
export const isSessionMuteFromPunishStatus = (status: LivePunishStatusVo): boolean =>
  status.banned && resolveMutedUntilFromPunishStatus(status) === null;
