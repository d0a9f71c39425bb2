/** What a room is called, shows and allows, from the best source that says it. */
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { isInRoom } from './room-stages';
import type { RoomState } from './room-state';

export type LiveRoomSessionRole = 'idle' | 'audienceViewing' | 'anchorStreaming';

export const sessionRoleOf = ({ stage, entered }: RoomState): LiveRoomSessionRole =>
  isInRoom(stage) ? 'audienceViewing' : entered ? 'anchorStreaming' : 'idle';

/** What the player plays: the newest reading, or the last one that played while the host pauses. */
export const playbackOf = ({ record, watchable }: RoomState): LiveRuntimeSnapshotV2 | null =>
  record && watchable && record.liveState !== 'LIVE' ? watchable : record;

/** The service lets this viewer see the picture, and there is one. */
export function canWatch(room: RoomState): boolean {
  const playback = playbackOf(room);
  return playback?.canWatch === true && playback.liveState !== 'PREPARING';
}

export const playbackUrlOf = (room: RoomState): string | null =>
  (isInRoom(room.stage) && canWatch(room) && playbackOf(room)?.playbackUrl?.trim()) || null;

export const titleOf = ({ record, info, ownRoom }: RoomState): string | null =>
  firstText(record?.title, info?.liveRoom?.name, ownRoom?.name, info?.anchorUser?.nickName);

/** The id of a room is its anchor's, unless its description names another. */
export const anchorIdOf = ({ info, visit }: RoomState): string | null =>
  firstText(info?.anchorUser?.userId, visit?.roomId);

export const coverOf = ({ record, info, ownRoom }: RoomState): string | null =>
  firstText(record?.coverUrl, info?.liveRoom?.coverImg, ownRoom?.coverImg, info?.anchorUser?.pic);

export const categoryOf = ({ record, info, ownRoom }: RoomState): number | null =>
  record?.category ?? info?.liveRoom?.category ?? ownRoom?.category ?? null;

/** The messaging channel that the room's chat is to be bound to. */
export const channelIdOf = ({ record, info, ownRoom, visit }: RoomState): string | null =>
  firstText(record?.channelId, info?.channelId, info?.liveRoom?.channelId, ownRoom?.channelId, visit?.roomId);

/** The broadcast, as far as anybody has told it. Null for a room that has none. */
export const recordIdOf = ({ recordId, info }: RoomState): string | null =>
  firstText(recordId, info?.liveRecordId, info?.liveRoom?.recordId, info?.viewerAccess?.recordId);

export const canChat = ({ record, info }: RoomState): boolean =>
  record?.canChat ?? info?.canChat ?? info?.liveRoom?.canChat ?? false;

export const canGift = ({ record }: RoomState): boolean => record?.canGift ?? false;

export const isFollowing = ({ following, info }: RoomState): boolean | null =>
  following ?? info?.anchorSocial?.isFollowing ?? null;

function firstText(...texts: (string | null | undefined)[]): string | null {
  for (const text of texts) {
    const trimmed = text?.trim();
    if (trimmed) return trimmed;
  }
  return null;
}
