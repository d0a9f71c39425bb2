/*
 * Looks one person up against one room and flattens name, levels, club badge and roles into a
 * single record with snake_case keys.
 */
import { clubPicture } from '../../pictures/club-picture';
import { moderation } from '../../world/live/moderation';
import type { Room } from '../../world/live/rooms';
import { anchorLevelOf } from '../../world/people/levels';
import type { Person } from '../../world/people/people';
import { prettyNumbers } from '../../world/people/pretty-numbers';
import type { World } from '../../world/world';
import { clubBadgeOf } from './live-room-record';

/** Who speaks in a room, and what they wear there: as rooms' texts carry it, whatever their senders say of themselves. */
export function speakerIn(world: World, room: Room, person: Person) {
  const badge = clubBadgeOf(world, room.anchorId, person.id);
  const isAnchor = person.id === room.anchorId;
  // What doesn't apply is undefined, not false or null, and JSON.stringify leaves such keys out. A
  // viewer with no badge, role or pretty number is thus sent as three fields: nickname, profile_id
  // and user_level.
  return {
    nickname: person.nickName,
    profile_id: person.id,
    user_level: person.level,
    anchor_level: isAnchor ? anchorLevelOf(world, person.id)?.level : undefined,
    ...(badge && {
      badge_url: clubPicture.path(badge.theme.code, badge.level),
      fan_club_name: badge.name,
      fan_club_level: badge.level,
      theme_color: badge.theme.colour,
    }),
    is_supervisor: world.get(moderation).supervisorsOf(room).has(person.id) || undefined,
    has_pretty_no: world.get(prettyNumbers).wornBy(person.id) !== null || undefined,
  };
}
