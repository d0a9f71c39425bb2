import {
  filled,
  from,
  id,
  int,
  intOrNull,
  many,
  type RecordOf,
  record,
  text,
  textOrNull,
  trimmed,
} from '../../../json/record';

const isTrue = (value: unknown) => value === true;

/** One decision against somebody in a room. */
export const LivePunishRecordVo = record({
  id,
  endTime: textOrNull,
  nickName: textOrNull,
  pic: textOrNull,
  sex: intOrNull,
  level: intOrNull,
});
export type LivePunishRecordVo = RecordOf<typeof LivePunishRecordVo>;

/** All that stands against somebody in a room. */
export const LivePunishStatusVo = record({
  activePunishList: many(LivePunishRecordVo),
  roomId: id,
  targetUserId: id,
  banned: isTrue,
  kickedOut: isTrue,
  black: isTrue,
  timeBanned: isTrue,
});
export type LivePunishStatusVo = RecordOf<typeof LivePunishStatusVo>;

/** Somebody who keeps order in a room. */
export const LiveSupervisorVo = record({
  id,
  nickName: textOrNull,
  pic: textOrNull,
  sex: int,
  level: int,
  /** What everybody has; who wears a pretty number is known by that. */
  userNo: textOrNull,
  prettyNo: textOrNull,
  updateTime: textOrNull,
  userId: id,
});
export type LiveSupervisorVo = RecordOf<typeof LiveSupervisorVo>;

/** 1 for a man, 2 for a woman, 0 where it isn't said: the service's words for them are "1" or "M", and "0" or "F". */
export const genderOfWord = (value: unknown): 0 | 1 | 2 => {
  const word = trimmed(value);
  if (word === '1' || word === 'M') return 1;
  return word === '0' || word === 'F' ? 2 : 0;
};

export const LiveRoomOnlineUserVo = record({
  userId: from(['userId', 'uid'], text),
  nickName: filled,
  pic: filled,
  gender: from(['sex'], genderOfWord),
  level: int,
  activeAt: int,
  prettyNo: text,
  isSupervisor: int,
});
export type LiveRoomOnlineUserVo = RecordOf<typeof LiveRoomOnlineUserVo>;

/** A member of the anchor's fan club who is in the room. */
export const LiveClubOnlineUserVo = record({
  userId: trimmed,
  uid: trimmed,
  nickName: filled,
  pic: filled,
  gender: from(['sex'], genderOfWord),
  level: int,
  activeAt: int,
  clubLevel: intOrNull,
  prettyNo: filled,
  isSupervisor: int,
  isFansTeam: intOrNull,
  totalGrowthValue: intOrNull,
});
export type LiveClubOnlineUserVo = RecordOf<typeof LiveClubOnlineUserVo>;
