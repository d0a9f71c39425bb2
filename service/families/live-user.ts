/*
 * Lets viewers and anchors into a running broadcast, takes viewers out again, and passes on what
 * they do there. Entering is a chain of checks that each throw, and only whoever passes them all
 * is added to the audience. The reply then carries a snapshot of the broadcast, which the room's
 * later events build on. The handlers share the audience kept on the broadcast: entering fills it,
 * leaving empties it, and the entry notice requires it. Whatever changes audience or heat is
 * followed by tellCounts, so that the room hears of it.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../business-error';
import { type Call, type Family, get, post } from '../endpoint';
import { clubPicture } from '../pictures/club-picture';
import { levelPicture } from '../pictures/level-picture';
import { type Broadcast, broadcasts, enter, heatUp } from '../world/broadcasts';
import { clubLevel, fanClubs } from '../world/fan-clubs';
import { anchorLadder, growth, levelAt, userLadder } from '../world/levels';
import { moderation } from '../world/moderation';
import type { Person } from '../world/people';
import { roomLocks } from '../world/room-locks';
import { tickets } from '../world/tickets';
import type { World } from '../world/world';
import { cloudAccountOf } from './im';
import { tellCounts, tellRoom } from './live-room-news';
import { clubBadgeOf, countsOf, punishmentFlags, statesOf, versionsOf } from './live-room-record';

const HEAT_OF_A_SHARE = 20;

/** What somebody needs who begins to listen to a room: its events only tell what changes from here on. */
const snapshotOf = (world: World, broadcast: Broadcast) => ({
  roomId: broadcast.room.id,
  liveRecordId: broadcast.id,
  anchorUserId: broadcast.room.anchorId,
  liveStatus: 1,
  ...statesOf(broadcast),
  ...countsOf(world, broadcast),
  ...versionsOf(broadcast),
  totalViews: broadcast.totalViews,
  updatedAt: clock.now(),
});

/**
 * The caller passes in either body or query, since the endpoints differ in where they carry the
 * two ids.
 */
function broadcastFor({ world }: Pick<Call<Person>, 'world'>, asked: Call<Person>['query']): Broadcast {
  return world.get(broadcasts).running(asked.string('roomId'), asked.string('liveRecordId'));
}

/**
 * The order of the checks decides which error a viewer sees: being shut out comes before the
 * password, and the password before the ticket. Nobody uses up preview time while still standing
 * at a locked door.
 */
function comeIn(call: Call<Person>) {
  const { world, user, body } = call;
  const broadcast = broadcastFor(call, body);
  const { room } = broadcast;
  const { kickedOut, black } = punishmentFlags(world, room, user.id);
  if (kickedOut || black) throw new BusinessError('1019002038', '您已被踢出本场直播间');
  if (!world.get(roomLocks).admits(room, user.id)) throw new BusinessError('1019002061', '请输入直播间密码');
  const all = world.get(tickets);
  const isAdmitted = all.admits(broadcast, user.id);
  // The preview has to begin before the time left is read, so that a newcomer has one to measure.
  if (!isAdmitted) all.beginPreview(broadcast, user.id);
  const previewLeft = isAdmitted ? 0 : all.previewLeft(broadcast, user.id);
  // Zero alone proves nothing, because an admitted viewer gets 0 as well. Only someone without
  // admission whose preview has run out is turned away.
  if (!isAdmitted && previewLeft === 0) throw new BusinessError('1019003027', '请购买门票后观看');

  // Entering comes before the counts are told and before the snapshot is taken, so both are made
  // with the new viewer in the audience.
  enter(broadcast, user.id);
  tellCounts(call, broadcast);
  const badge = clubBadgeOf(world, room.anchorId, user.id);
  // A viewer who has no anchor growth gets null as anchorLevel. A growth of 0 is something else
  // and still yields a level, hence the comparison with undefined.
  const anchorGrowth = world.get(growth).anchors.get(user.id);
  return {
    ...cloudAccountOf(user),
    ...(badge && {
      badgeUrl: clubPicture.path(badge.theme.code, badge.level),
      badgeClub: room.anchorId,
      clubName: badge.name,
      clubLevel: badge.level,
      themeColor: badge.theme.colour,
    }),
    anchorLevel: anchorGrowth === undefined ? null : levelAt(anchorLadder, anchorGrowth).level,
    userType: world.get(moderation).supervisorsOf(room).has(user.id) ? '1' : '0',
    runtimeSnapshot: snapshotOf(world, broadcast),
    ticketEnabled: all.settingOf(room).single !== null,
    hasTicketPermission: isAdmitted,
    white: all.isFree(broadcast, user.id),
    previewDurationSeconds: all.settingOf(room).previewSeconds,
    remainingPreviewSeconds: previewLeft,
  };
}

/** Coming into a room, being there, and going again. */
export const liveUser: Family = {
  digits: ['badgeClub'],
  endpoints: [
    post('/p/live/liveUser/registerOrLogin', 'user', comeIn),
    post('/p/live/liveRoom/anchor/registerOrLogin', 'user', (call) => {
      const { world, user, body } = call;
      const broadcast = broadcastFor(call, body);
      if (broadcast.room.anchorId !== user.id) throw new BusinessError('403', '这不是你的直播间');
      // The badge is that of the anchor's own club, and its fields are left out if there is none.
      // Unlike in comeIn, missing growth counts as 0 here, so an anchor always gets a level.
      const club = world.get(fanClubs).of(user.id);
      return {
        ...cloudAccountOf(user),
        ...(club && {
          badgeUrl: clubPicture.path(club.theme.code, clubLevel(club).level),
          badgeClub: user.id,
          clubName: club.name,
          clubLevel: clubLevel(club).level,
          themeColor: club.theme.colour,
        }),
        anchorLevel: levelAt(anchorLadder, world.get(growth).anchors.get(user.id) ?? 0).level,
        runtimeSnapshot: snapshotOf(world, broadcast),
      };
    }),
    get('/p/live/liveUser/leave', 'user', (call) => {
      const { world, user, query } = call;
      const broadcast = world.get(broadcasts).of(query.string('roomId'));
      // Of a broadcast that is over, everybody has gone already.
      if (broadcast?.id !== query.string('liveRecordId')) return;
      // Leaving twice is harmless: the second delete returns false and the room isn't told again.
      if (broadcast.audience.delete(user.id)) tellCounts(call, broadcast);
    }),
    post('/p/live/liveUser/heat/action/report', 'user', (call) => {
      const { world, body } = call;
      if (body.string('actionKey') !== 'share_room') throw new BusinessError('400', '未知的互动类型');
      // The report is matched by the broadcast's id alone, so all running ones are searched
      // instead of looking one up by room.
      const broadcast = world
        .get(broadcasts)
        .all()
        .find(({ id }) => id === body.string('liveRecordId'));
      if (!broadcast) throw new BusinessError('1019002001', '直播已结束');
      heatUp(broadcast, HEAT_OF_A_SHARE);
      tellCounts(call, broadcast);
    }),
    post('/p/live/liveUser/sendLevelEntryNotice', 'user', (call) => {
      const { world, user, query } = call;
      const broadcast = broadcastFor(call, query);
      // The notice is for people already inside, so registerOrLogin has to come first. Otherwise
      // the room would greet somebody who isn't in its audience.
      if (!broadcast.audience.has(user.id)) throw new BusinessError('409', '请先进入直播间');
      const level = levelAt(userLadder, world.get(growth).users.get(user.id) ?? 0);
      // Without a badge the three fan club fields below stay undefined, and the notice goes out
      // all the same.
      const badge = clubBadgeOf(world, broadcast.room.anchorId, user.id);
      tellRoom(call, broadcast.room, {
        kind: 'message',
        type: 'member_enter',
        body: {
          liveRecordId: broadcast.id,
          userId: user.id,
          name: user.nickName,
          level: user.level,
          levelName: level.name,
          levelImg: levelPicture.path('user-icon', level.level),
          fanClubName: badge?.name,
          fanClubLevel: badge?.level,
          fanClubTheme: badge?.theme.colour,
        },
      });
    }),
  ],
};
