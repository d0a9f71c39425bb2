/*
 * Brings people into a running broadcast and out again, gives them what they need to follow it,
 * and turns their sharing into heat. Coming in first passes the watching rights, then changes the
 * audience and tells the counts, and only then takes the snapshot, so that newcomers find
 * themselves in it. The anchor has a separate entrance that checks ownership and leaves the
 * audience as it is. Greeting a newcomer is a call of its own and works only for somebody already
 * in the audience.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { clubPicture } from '../../pictures/club-picture';
import { levelPicture } from '../../pictures/level-picture';
import { doneRequests } from '../../world/done-requests';
import { limits } from '../../world/limits';
import { type Broadcast, broadcasts, enter, heatUp, leave } from '../../world/live/broadcasts';
import { clubLevel, fanClubs } from '../../world/live/fan-clubs';
import { moderation } from '../../world/live/moderation';
import { tickets } from '../../world/live/tickets';
import { watchRights } from '../../world/live/watch-rights';
import { anchorLevelOf, growth, levelAt, userLadder } from '../../world/people/levels';
import type { Person } from '../../world/people/people';
import type { World } from '../../world/world';
import { cloudAccountOf } from '../im/im';
import { type Teller, tellCounts, tellRoom } from './live-room-news';
import { clubBadgeOf, countsOf, statesOf, versionsOf } from './live-room-record';

const HEAT_OF_A_SHARE = 20;
/** So many of one person's count in this while. */
const MOST_SHARES = 5;
/**
 * Ten minutes, 600,000 ms. With five shares of 20 each, one person adds at most 100 heat to a
 * broadcast in that while.
 */
const SHARES_MS = 10 * 60_000;

/** What somebody needs who begins to listen to a room: its events only tell what changes from here on. */
const snapshotOf = (world: World, broadcast: Broadcast) => ({
  roomId: broadcast.room.id,
  liveRecordId: broadcast.id,
  anchorUserId: broadcast.room.anchorId,
  liveStatus: broadcast.state === 'LIVE' ? 1 : 2,
  ...statesOf(broadcast),
  ...countsOf(world, broadcast),
  ...versionsOf(broadcast.room),
  totalViews: broadcast.totalViews,
  updatedAt: clock.now(),
});

function broadcastFor({ world }: Pick<Call<Person>, 'world'>, asked: Call<Person>['query']): Broadcast {
  return world.get(broadcasts).running(asked.string('roomId'), asked.string('liveRecordId'));
}

function comeIn(call: Call<Person>) {
  const { world, user, body } = call;
  const broadcast = broadcastFor(call, body);
  const { room } = broadcast;
  // The answers are checked in a fixed order: somebody shut out isn't asked for a password, and
  // nobody is sent to buy a ticket before the password is right.
  const { isShutOut, knowsPassword, hasTicket, previewLeft, mayWatch } = watchRights(
    world,
    broadcast,
    user.id,
  );
  if (isShutOut) throw new BusinessError('1019002038', '您已被踢出本场直播间');
  if (!knowsPassword) throw new BusinessError('1019002061', '请输入直播间密码');
  if (!mayWatch) throw new BusinessError('1019003027', '请购买门票后观看');
  const all = world.get(tickets);
  // Begun only after all refusals, so a visitor turned away uses up no preview. The previewLeft in
  // the answer was read before this.
  if (!hasTicket) all.beginPreview(broadcast, user.id);

  // Must come before tellCounts and the snapshot, or both would leave the newcomer out.
  enter(broadcast, user.id, call.device);
  tellCounts(call, broadcast);
  const badge = clubBadgeOf(world, room.anchorId, user.id);
  return {
    ...cloudAccountOf(user),
    ...(badge && {
      badgeUrl: clubPicture.path(badge.theme.code, badge.level),
      badgeClub: room.anchorId,
      clubName: badge.name,
      clubLevel: badge.level,
      themeColor: badge.theme.colour,
    }),
    anchorLevel: anchorLevelOf(world, user.id)?.level ?? null,
    userType: world.get(moderation).supervisorsOf(room).has(user.id) ? '1' : '0',
    runtimeSnapshot: snapshotOf(world, broadcast),
    ticketEnabled: all.settingOf(room).single !== null,
    hasTicketPermission: hasTicket,
    white: all.isFree(broadcast, user.id),
    previewDurationSeconds: all.settingOf(room).previewSeconds,
    remainingPreviewSeconds: previewLeft,
  };
}

/** Somebody has come whom the whole room may greet. */
export function tellMemberEnter(teller: Teller, { id, room }: Broadcast, person: Person): void {
  const { world } = teller;
  // Somebody without recorded growth is taken as having 0, and so still gets a level name and
  // picture.
  const level = levelAt(userLadder, world.get(growth).users.get(person.id) ?? 0);
  const badge = clubBadgeOf(world, room.anchorId, person.id);
  tellRoom(teller, room, {
    kind: 'message',
    type: 'member_enter',
    body: {
      liveRecordId: id,
      userId: person.id,
      name: person.nickName,
      level: person.level,
      levelName: level.name,
      levelImg: levelPicture.path('user-icon', level.level),
      fanClubName: badge?.name,
      fanClubLevel: badge?.level,
      fanClubTheme: badge?.theme.colour,
    },
  });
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
      // The anchor owns the club and isn't looked up as a member, so the badge shows the level of
      // the club itself. Without a club these fields are absent.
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
        anchorLevel: anchorLevelOf(world, user.id)?.level ?? null,
        runtimeSnapshot: snapshotOf(world, broadcast),
      };
    }),
    get('/p/live/liveUser/leave', 'user', (call) => {
      const { world, user, query } = call;
      // Looked up by room and then compared by record id. If a new broadcast has begun there
      // meanwhile, a late leave from the old one doesn't take the person out of the new one.
      const broadcast = world.get(broadcasts).of(query.string('roomId'));
      // Of a broadcast that is over, everybody has gone already.
      if (broadcast?.id !== query.string('liveRecordId')) return;
      // The room hears new counts only if leave reports that something changed.
      if (leave(broadcast, user.id, call.device)) tellCounts(call, broadcast);
    }),
    post('/p/live/liveUser/heat/action/report', 'user', (call) => {
      const { world, user, body } = call;
      if (body.string('actionKey') !== 'share_room') throw new BusinessError('400', '未知的互动类型');
      // The request is matched by record id alone, so all broadcasts are searched.
      const broadcast = world
        .get(broadcasts)
        .all()
        .find(({ id }) => id === body.string('liveRecordId'));
      if (!broadcast) throw new BusinessError('1019002001', '直播已结束');
      // Kept as a function so that it can run directly or under the guard against repeats. The
      // limit is kept per broadcast and person: a sixth share within the while adds no heat, yet
      // the call succeeds.
      const share = () => {
        // Nobody hears that more of them count for nothing.
        const isCounted = world
          .get(limits)
          .allows(`share/${broadcast.id}/${user.id}`, MOST_SHARES, SHARES_MS);
        if (isCounted) heatUp(broadcast, HEAT_OF_A_SHARE);
      };
      // The user's id is part of the key, so equal source ids from two people don't cancel each
      // other. Without a source id a repeat can't be recognised, and only the limit holds.
      const id = body.string('sourceBizId');
      // Each sharing counts once, however often it is reported.
      if (id) world.get(doneRequests).once(`${user.id}/share/${id}`, share);
      else share();
      tellCounts(call, broadcast);
    }),
    post('/p/live/liveUser/sendLevelEntryNotice', 'user', (call) => {
      const { user, query } = call;
      const broadcast = broadcastFor(call, query);
      // Entry has to come first, so nobody is announced to a room they aren't in.
      if (!broadcast.audience.has(user.id)) throw new BusinessError('409', '请先进入直播间');
      // Allows five greetings a minute for each person and broadcast, checked before the whole
      // room is told.
      call.world.get(limits).expectFew(`entry/${broadcast.id}/${user.id}`, 5, 60_000);
      tellMemberEnter(call, broadcast, user);
    }),
  ],
};
