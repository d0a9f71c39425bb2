/*
 * Brings three sources into one shape, RoomPerson, so that rows, cards and moderation can treat a
 * club member, the host and a user's profile alike. Gaps are filled on the way, such as level 0 or
 * an empty prettyNo.
 */
import {
  genderOfWord,
  type LiveClubOnlineUserVo,
  type LiveRoomOnlineUserVo,
} from '@/core/network/api/live/live-audience-dto';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import type { RoomState } from '../../room/domain/room-state';

/** Somebody in a room, as far as its lists know them. */
export type RoomPerson = Pick<
  LiveRoomOnlineUserVo,
  'userId' | 'nickName' | 'pic' | 'gender' | 'level' | 'prettyNo'
>;

/**
 * An empty userId falls back to uid too, which ?? would not do. The spread carries the member's
 * other fields along, though the type hides them.
 */
export const personOfMember = (member: LiveClubOnlineUserVo): RoomPerson => ({
  ...member,
  userId: member.userId || member.uid,
  prettyNo: member.prettyNo ?? '',
});

/** The room's host. Null while nobody knows who that is. */
export function personOfAnchor({ info }: RoomState): RoomPerson | null {
  const anchor = info?.anchorUser;
  const userId = anchor?.userId?.trim();
  // An id of nothing but spaces counts as unknown, so a host returned from here has a usable
  // userId.
  if (!anchor || !userId) return null;
  const { nickName, pic, level } = anchor;
  return {
    userId,
    nickName: nickName || null,
    pic: pic || null,
    gender: genderOfWord(anchor.sex),
    level: level ?? 0,
    prettyNo: '',
  };
}

export const personOfProfile = (profile: CurrentUserProfile): RoomPerson => ({
  userId: profile.userId,
  nickName: profile.nickName,
  pic: profile.avatarUrl,
  gender: genderOfWord(profile.sex),
  level: profile.level ?? 0,
  prettyNo: profile.prettyNo ?? '',
});
