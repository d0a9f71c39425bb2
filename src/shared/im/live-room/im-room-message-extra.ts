/*
 * Turns the sender's details in a room text into a typed record and back into JSON. Reading
 * accepts several spellings for some fields, while writing uses one snake_case name for each. The
 * role is only what the text claims, so ImRoomChannelChat asks `isStaff` together with
 * `isFromService`.
 */
import type { JsonObject } from '@/core/json/json-object';
import { filled, firstOf, flagOrNull, from, intOrNull, type RecordOf, record } from '@/core/json/record';

/** How the sender of a room's text is shown: it travels inside the text, in the sender's own words. */
export const ImRoomMessageExtra = record({
  nickname: filled,
  profileId: from(['profile_id'], filled),
  emoji: filled,
  fanLevel: from(['fan_level'], intOrNull),
  anchorLevel: from(['anchor_level'], intOrNull),
  vipLevel: from(['vip_level'], intOrNull),
  userLevel: from(['user_level'], intOrNull),
  badgeUrl: firstOf(['badge_url', 'badgeUrl'], filled),
  fanClubName: firstOf(['fan_club_name', 'fanClubName', 'clubName'], filled),
  fanClubLevel: firstOf(['fan_club_level', 'clubLevel'], intOrNull),
  themeColor: firstOf(['theme_color', 'themeColor'], filled),
  isSupervisor: from(['is_supervisor', 'isSupervisor'], flagOrNull),
  hasPrettyNo: firstOf(['has_pretty_no', 'hasPrettyNo'], flagOrNull),
  senderRole: firstOf(['sender_role', 'senderRole'], filled),
});
export type ImRoomMessageExtra = RecordOf<typeof ImRoomMessageExtra>;

/** Whether the platform itself speaks. */
export const isStaff = (extra: ImRoomMessageExtra | null): boolean =>
  extra?.senderRole?.toLowerCase() === 'staff';

/**
 * The base for `imRoomMessageExtra`, so that a partly known extra still has every field.
 */
const noExtra = ImRoomMessageExtra.fromJson({});

/** An extra of which only some is known. */
export const imRoomMessageExtra = (known: Partial<ImRoomMessageExtra>): ImRoomMessageExtra => ({
  ...noExtra,
  ...known,
});

/**
 * A 0 or a false counts as something said, so an extra holding only `isSupervisor: false` isn't
 * empty, though `extraToPayload` writes nothing for it.
 */
export const isEmptyExtra = (extra: ImRoomMessageExtra): boolean =>
  Object.values(extra).every((value) => value === null || (typeof value === 'string' && !value.trim()));

/** As it is sent. What says nothing is left out. */
export function extraToPayload(extra: ImRoomMessageExtra): JsonObject {
  // Levels differ at zero: a `fanLevel` of 0 is sent, a `fanClubLevel` of 0 is not. A false flag
  // becomes null and is left out.
  const written = {
    nickname: filled(extra.nickname),
    profile_id: filled(extra.profileId),
    emoji: filled(extra.emoji),
    fan_level: extra.fanLevel,
    anchor_level: extra.anchorLevel,
    vip_level: extra.vipLevel,
    user_level: extra.userLevel,
    badge_url: filled(extra.badgeUrl),
    fan_club_name: filled(extra.fanClubName),
    fan_club_level: extra.fanClubLevel !== null && extra.fanClubLevel > 0 ? extra.fanClubLevel : null,
    theme_color: filled(extra.themeColor),
    is_supervisor: extra.isSupervisor || null,
    has_pretty_no: extra.hasPrettyNo || null,
    sender_role: filled(extra.senderRole),
  };
  // Compares with null rather than testing for truth, which would lose a level of 0.
  return Object.fromEntries(Object.entries(written).filter(([, value]) => value !== null));
}
