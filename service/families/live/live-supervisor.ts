/*
 * Lets an anchor and those who keep order in a room mute, remove or bar people, lets the anchor
 * appoint and dismiss such keepers, and reports what stands against whom. The endpoints that
 * change something settle the room, the person and the caller's right first, then write to the
 * world's moderation, and tell the room last. The step that carries out a punishment is exported
 * and checks no rights itself, so whoever calls it must have settled them before. A punishment
 * carries the record id of the broadcast it was decided in, so a new decision needs one that is
 * running.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { closeGroup } from '../../messaging/cloud-session';
import { pageOf } from '../../page-of';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import { moderation, type Punishment, type PunishmentKind } from '../../world/live/moderation';
import { findRoom, type Room, roomOf } from '../../world/live/rooms';
import { type Person, people } from '../../world/people/people';
import type { World } from '../../world/world';
import { type Studio, stopWatching } from './live-broadcasting';
import { tellCounts, tellModeration } from './live-room-news';
import { personRecord, punishmentFlags } from './live-room-record';

/** What a decision is called, and what the person hears of it; everybody else hears that it was done. */
const kinds = {
  mute: {
    code: 1,
    name: '本场禁言',
    news: 'member_muted',
    text: '您已被禁言，本场直播内无法发言',
    done: '被禁言',
  },
  kick: {
    code: 2,
    name: '踢出直播间',
    news: 'member_kicked',
    text: '您已被踢出本场直播间',
    done: '被请出直播间',
  },
  black: { code: 4, name: '拉黑', news: 'member_kicked', text: '您已被主播拉黑', done: '被请出直播间' },
} as const satisfies Record<PunishmentKind, object>;

/**
 * The person's record is spread first, so the punishment's own id and userId win over equal keys
 * in it. If nobody is found under the id, the spread adds nothing and the punishment is still
 * reported.
 */
function punishmentRecord(world: World, one: Punishment) {
  const person = world.get(people).get(one.personId);
  return {
    ...(person && personRecord(world, person)),
    id: one.id,
    roomId: one.roomId,
    roomRecordId: one.recordId,
    userId: one.personId,
    punishType: kinds[one.kind].code,
    punishTypeDesc: kinds[one.kind].name,
    status: 1,
    operatorId: one.operatorId,
    startTime: beijingTime(one.at),
    createTime: beijingTime(one.at),
  };
}

/** Somebody who was shut out themselves keeps no order there, least of all in their own case. */
function needKeeper(world: World, room: Room, { id }: Person): void {
  const { kickedOut, black } = punishmentFlags(world, room, id);
  if (kickedOut || black || !world.get(moderation).keepsOrder(room, id))
    throw new BusinessError('403', '仅主播可进行该操作');
}

/** The room and whom it is about, both of them real. */
function caseIn({ world, user, body }: Call<Person>): { room: Room; person: Person } {
  const room = findRoom(world, body.string('roomId'));
  const person = world.get(people).get(body.string('targetUserId'));
  if (!person) throw new BusinessError('404', '用户不存在');
  // This is about the caller, not the person the case concerns; that one's standing is looked at
  // by decide and appoint.
  needKeeper(world, room, user);
  return { room, person };
}

/** Carries out what an operator, the anchor or somebody who keeps order has decided. */
export function punish(
  studio: Studio,
  broadcast: Broadcast,
  kind: PunishmentKind,
  person: Person,
  operatorId: string,
): Punishment {
  const { id: recordId, room } = broadcast;
  const decided = { kind, roomId: room.id, recordId, personId: person.id, operatorId };
  const punishment = studio.world.get(moderation).punish(decided);
  const { news, text, done } = kinds[kind];
  const punishText = `「${person.nickName}」${done}`;
  // The news goes out before stopWatching and closeGroup, while the person's ties to the room are
  // still untouched.
  tellModeration(studio, room, news, { targetUserId: person.id, text, punishText });
  // Somebody muted stays in the audience and in the group, so neither is touched and no counts
  // change.
  if (kind === 'mute') return punishment;
  stopWatching(studio, broadcast, person.id);
  closeGroup(studio.hub, room.channelId, person.id);
  // Deleting yields true only for somebody who was in the audience. Barring a person who isn't
  // watching therefore sends no new counts.
  if (broadcast.audience.delete(person.id)) tellCounts(studio, broadcast);
  return punishment;
}

/**
 * Makes the handler for one kind of punishment. The call itself is passed to punish as the studio.
 */
const decide = (kind: PunishmentKind) => (call: Call<Person>) => {
  const { world, user } = call;
  const { room, person } = caseIn(call);
  // A keeper who picks another keeper, or themselves, gets the 403, while the anchor may punish
  // any keeper. The anchor is nobody's target, not even their own.
  const all = world.get(moderation);
  // Only the anchor stands above those who keep order.
  if (person.id === room.anchorId || (all.keepsOrder(room, person.id) && user.id !== room.anchorId))
    throw new BusinessError('403', '不能处罚主播或房管');
  // The punishment takes its record id, and the audience it shrinks, from the running broadcast,
  // so without one there is nothing to decide in.
  const broadcast = world.get(broadcasts).of(room.id);
  if (!broadcast) throw new BusinessError('1019002001', '直播已结束');
  return punishmentRecord(world, punish(call, broadcast, kind, person, user.id));
};

const appoint = (isAppointed: boolean) => (call: Call<Person>) => {
  const { world, user } = call;
  const { room, person } = caseIn(call);
  // The check in caseIn lets every keeper pass, so this narrows it to the anchor, who can't
  // appoint or dismiss themselves either.
  if (user.id !== room.anchorId || person.id === user.id)
    throw new BusinessError('403', '仅主播可进行该操作');
  const all = world.get(moderation);
  if (isAppointed) all.appoint(room, person.id);
  else all.dismiss(room, person.id);
  const [type, text] = isAppointed
    ? ['live_moderator_add', '您已被设为房管']
    : ['live_moderator_remove', '您已被移除房管'];
  tellModeration(call, room, type, { targetUserId: person.id, text });
};

/** Order in the rooms: who keeps it, and what they decide. */
export const liveSupervisor: Family = {
  digits: ['id', 'roomId', 'roomRecordId', 'userId', 'targetUserId', 'operatorId'],
  endpoints: [
    get('/p/live/supervisor/list', 'user', ({ world, query }) => {
      const room = findRoom(world, query.string('roomId'));
      // Each entry pairs a person's id with the time they were appointed. Ids that no longer lead
      // to a person fall out of the list through the empty array.
      return [...world.get(moderation).supervisorsOf(room)].flatMap(([personId, since]) => {
        const person = world.get(people).get(personId);
        return person ? { ...personRecord(world, person), id: personId, updateTime: beijingTime(since) } : [];
      });
    }),
    post('/p/live/supervisor/add', 'user', appoint(true)),
    post('/p/live/supervisor/remove', 'user', appoint(false)),

    post('/p/live/supervisor/punish/black', 'user', decide('black')),
    post('/p/live/supervisor/punish/kick', 'user', decide('kick')),
    post('/p/live/supervisor/punish/mute', 'user', decide('mute')),
    /** Anybody learns what stands against themselves, and who keeps order what stands against others. */
    get('/p/live/supervisor/punish/status', 'user', ({ world, user, query }) => {
      const room = findRoom(world, query.string('roomId'));
      const targetUserId = query.string('targetUserId');
      if (targetUserId !== user.id && !world.get(moderation).keepsOrder(room, user.id))
        throw new BusinessError('403', '仅主播可进行该操作');
      // Without a running broadcast the status is still answered, where decide would refuse.
      const recordId = world.get(broadcasts).of(room.id)?.id ?? '';
      return {
        activePunishList: world
          .get(moderation)
          .against(room, recordId, targetUserId)
          .map((one) => punishmentRecord(world, one)),
        roomId: room.id,
        targetUserId,
        ...punishmentFlags(world, room, targetUserId),
      };
    }),
    /** Those who are shut out of the user's own room. */
    get('/p/live/supervisor/punish/page', 'user', ({ world, user, query }) => {
      const room = roomOf(world, user.id);
      // Only punishType 4, the code of black, lists anything. Another code, or a user without a
      // room, gets an empty page and no error.
      const all = room && query.intValue('punishType') === kinds.black.code;
      return pageOf(all ? world.get(moderation).blacklistOf(room) : [], query, (one) =>
        punishmentRecord(world, one),
      );
    }),
    post('/p/live/supervisor/punish/relieve', 'user', (call) => {
      const { world, user, body } = call;
      const all = world.get(moderation);
      const punishment = all.find(body.string('punishId'));
      // The room comes from the punishment and not from the request, so the caller's right is
      // checked where the punishment was given.
      const room = findRoom(world, punishment.roomId);
      needKeeper(world, room, user);
      // A muted keeper passes needKeeper, which asks only about being kicked out or barred. This
      // line is what keeps them from lifting their own mute.
      if (punishment.personId === user.id) throw new BusinessError('403', '仅主播可进行该操作');
      all.relieve(punishment);
      const person = world.get(people).get(punishment.personId);
      // The punishment is lifted by now whatever its kind. Only the end of a mute is told, and a
      // person who can't be found merely leaves the news out.
      if (person && punishment.kind === 'mute')
        tellModeration(call, room, 'member_unmuted', { targetUserId: person.id, text: '您已被解除禁言' });
    }),
  ],
};
