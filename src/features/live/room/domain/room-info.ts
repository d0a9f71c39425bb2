/** What follows from a room's two descriptions: the one for who comes in, and its owner's within it. */
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import type { LiveObsRoomState, LiveObsSessionStatus } from '@/core/network/api/live/live-room-states';
import type { LiveRoomInfo } from '@/core/network/api/live/live-user-living-room-data';

const filled = (text: string | null | undefined): string | null => text?.trim() || null;

/** A word that says something, or else the next best. */
export function known<Word extends string>(...words: (Word | null | undefined)[]): Word | 'unknown' {
  return words.find((word) => word != null && word !== 'unknown') ?? 'unknown';
}

/** The room's group at the messaging cloud. */
export const effectiveChannelId = (info: LiveRoomNewInfoVO): string | null =>
  filled(info.channelId) ?? filled(info.liveRoom?.channelId);

/** The same for the owner, whose room always has one: without a name of its own it has the room's. */
export const resolveImBindingChannelId = (room: Pick<LiveRoomInfo, 'channelId' | 'roomId'>): string =>
  filled(room.channelId) ?? room.roomId ?? '';

export const effectiveCurrentSessionId = (info: LiveRoomNewInfoVO): string | null =>
  filled(info.currentSessionId) ?? info.liveRoom?.currentSessionId ?? null;

const openSessions: readonly LiveObsSessionStatus[] = [
  'preparing',
  'readyToStart',
  'living',
  'recovering',
  'paused',
];

/** The open broadcast. A former one may still be named by what the viewer may do, and doesn't count. */
export function currentLiveRecordId(info: LiveRoomNewInfoVO): string | null {
  const named = filled(info.liveRecordId);
  if (named) return named;
  const room = known<LiveObsRoomState>(info.roomState, info.liveRoom?.roomState);
  const session = known<LiveObsSessionStatus>(info.publisherSession, info.liveRoom?.publisherSession);
  if (room === 'offline' || room === 'ended' || session === 'ended' || session === 'stopRequested')
    return null;
  const isSilent = room === 'unknown' && !openSessions.includes(session);
  if (isSilent && [0, 3].includes(info.liveRoom?.liveStatus ?? -1)) return null;
  return filled(info.viewerAccess?.recordId) ?? filled(info.liveRoom?.recordId);
}

/** Whether the two descriptions are of different rooms, broadcasts or senders, so that neither can be trusted. */
export function hasSnapshotIdentityConflict(info: LiveRoomNewInfoVO): boolean {
  const room = info.liveRoom;
  if (!room) return false;
  const pairs = [
    [info.roomId, room.roomId],
    [info.liveRecordId, room.recordId],
    [info.currentSessionId, room.currentSessionId],
    [info.currentGeneration?.toString(), room.currentGeneration?.toString()],
  ];
  return pairs.some(([a, b]) => filled(a) !== null && filled(b) !== null && filled(a) !== filled(b));
}

/** Whether the service says at all if there is a picture; an older one doesn't. */
export function hasAudienceMediaReadinessContract(info: LiveRoomNewInfoVO): boolean {
  const room = info.liveRoom;
  const states = [info.publisherSession, info.roomState, info.roomAvailability];
  const said = [
    info.publishReady,
    info.playbackReady,
    info.readinessVersion,
    room?.publisherSession,
    room?.roomState,
    room?.roomAvailability,
    room?.publishReady,
    room?.playbackReady,
    room?.readinessVersion,
  ];
  return states.some((state) => state !== 'unknown') || said.some((value) => value != null);
}
