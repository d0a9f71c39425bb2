import { isInRoom } from './room-stages';
import type { RoomState } from './room-state';

/** The broadcast that has won the anchor a follower: the one that the user watches. Null for anybody else's. */
export function resolveLiveFollowRecordId(
  { stage, record, info }: RoomState,
  followedId: string,
  userId: string | null,
): string | null {
  const anchorId = info?.anchorUser?.userId;
  const isTheAnchor = anchorId != null && followedId === anchorId && userId !== null && userId !== anchorId;
  const isOn = record !== null && record.liveState !== 'PREPARING' && record.liveState !== 'ENDED';
  return isTheAnchor && isOn && isInRoom(stage) ? record.liveRecordId : null;
}
