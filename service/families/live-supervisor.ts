/*
 * Serves the endpoints through which a room's order is kept: naming supervisors, punishing people,
 * looking punishments up and lifting them. Punishing and appointing are built by functions that
 * take the variant and return the handler. Such a handler first has caseIn resolve the room and
 * the target and check the caller, then changes the moderation state, and only then tells the
 * room. The reading endpoints query the same moderation state and turn its entries into records. A
 * punishment is tied to the running broadcast by its id, so giving one needs a room that is on the
 * air.
 */
import { beijingTime } from '../beijing-time';
import { BusinessError } from '../business-error';
import { type Call, type Family, get, post } from '../endpoint';
import { pageOf } from '../page-of';
import { broadcasts } from '../world/broadcasts';
import { moderation, type Punishment, type PunishmentKind } from '../world/moderation';
import { type Person, people } from '../world/people';
import { findRoom, type Room, roomOf } from '../world/rooms';
import type { World } from '../world/world';
import { tellCounts, tellRoom } from './live-room-news';
import { personRecord, punishmentFlags } from './live-room-record';

/**
 * A kick and a blacklisting share one news type, so a listener that goes by type treats them alike
 * and only the text differs. The code of black is also what the page endpoint compares its filter
 * with.
 */
const kinds: Record<PunishmentKind, { code: number; name: string; news: string; text: string }> = {
  mute: { code: 1, name: '本场禁言', news: 'member_muted', text: '您已被禁言，本场直播内无法发言' },
  kick: { code: 2, name: '踢出直播间', news: 'member_kicked', text: '您已被踢出本场直播间' },
  black: { code: 4, name: '拉黑', news: 'member_kicked', text: '您已被主播拉黑' },
};

/**
 * The person may be unknown by now: spreading undefined adds nothing, and the record still carries
 * every id. The fields after the spread win over like-named ones from personRecord, so id is that
 * of the punishment.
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

/** The room and whom it is about, both of them real. */
function caseIn({ world, user, body }: Call<Person>): { room: Room; person: Person } {
  const room = findRoom(world, body.string('roomId'));
  const person = world.get(people).get(body.string('targetUserId'));
  if (!person) throw new BusinessError('404', '用户不存在');
  // This lets supervisors through as well as the anchor. Handlers that are for the anchor alone
  // have to narrow it themselves, as appoint does.
  if (!world.get(moderation).keepsOrder(room, user.id)) throw new BusinessError('403', '仅主播可进行该操作');
  return { room, person };
}

function tellModeration(call: Call<Person>, room: Room, type: string, person: Person, text: string): void {
  tellRoom(call, room, {
    kind: 'event',
    type,
    eventFamily: 'moderation',
    eventVersion: 0,
    body: { targetUserId: person.id, text },
  });
}

/**
 * Takes the kind first, so that one body serves three endpoints. A supervisor who aims at another
 * supervisor gets a 403, while the anchor may punish that same person. Aiming at the anchor fails
 * for everybody, the anchor included.
 */
const punish = (kind: PunishmentKind) => (call: Call<Person>) => {
  const { world, user } = call;
  const { room, person } = caseIn(call);
  const all = world.get(moderation);
  // Only the anchor stands above those who keep order.
  if (person.id === room.anchorId || (all.keepsOrder(room, person.id) && user.id !== room.anchorId))
    throw new BusinessError('403', '不能处罚主播或房管');
  // Checked before anything is stored, because the punishment needs the broadcast's id as its
  // recordId.
  const broadcast = world.get(broadcasts).of(room.id);
  if (!broadcast) throw new BusinessError('1019002001', '直播已结束');
  const decided = { kind, roomId: room.id, recordId: broadcast.id, personId: person.id, operatorId: user.id };
  const punishment = all.punish(decided);
  tellModeration(call, room, kinds[kind].news, person, kinds[kind].text);
  // A mute leaves the person in the audience. For the other kinds, delete returns false if they
  // weren't there, and then no counts are sent, as none have changed.
  if (kind !== 'mute' && broadcast.audience.delete(person.id)) tellCounts(call, broadcast);
  return punishmentRecord(world, punishment);
};

const appoint = (isAppointed: boolean) => (call: Call<Person>) => {
  const { world, user } = call;
  const { room, person } = caseIn(call);
  // Stricter than caseIn: a supervisor can't name or remove others, and the anchor can't be their
  // own supervisor.
  if (user.id !== room.anchorId || person.id === user.id)
    throw new BusinessError('403', '仅主播可进行该操作');
  const all = world.get(moderation);
  if (isAppointed) all.appoint(room, person.id);
  else all.dismiss(room, person.id);
  const [type, text] = isAppointed
    ? ['live_moderator_add', '您已被设为房管']
    : ['live_moderator_remove', '您已被移除房管'];
  tellModeration(call, room, type, person, text);
};

/** Order in the rooms: who keeps it, and what they decide. */
export const liveSupervisor: Family = {
  digits: ['id', 'roomId', 'roomRecordId', 'userId', 'targetUserId', 'operatorId'],
  endpoints: [
    get('/p/live/supervisor/list', 'user', ({ world, query }) => {
      const room = findRoom(world, query.string('roomId'));
      // Each entry pairs a person's id with the time since when they have held the role. Returning
      // an empty array lets flatMap drop whoever is no longer found, instead of leaving a hole in
      // the list.
      return [...world.get(moderation).supervisorsOf(room)].flatMap(([personId, since]) => {
        const person = world.get(people).get(personId);
        return person ? { ...personRecord(world, person), id: personId, updateTime: beijingTime(since) } : [];
      });
    }),
    post('/p/live/supervisor/add', 'user', appoint(true)),
    post('/p/live/supervisor/remove', 'user', appoint(false)),

    post('/p/live/supervisor/punish/black', 'user', punish('black')),
    post('/p/live/supervisor/punish/kick', 'user', punish('kick')),
    post('/p/live/supervisor/punish/mute', 'user', punish('mute')),
    /** Anybody learns what stands against themselves, and who keeps order what stands against others. */
    get('/p/live/supervisor/punish/status', 'user', ({ world, user, query }) => {
      const room = findRoom(world, query.string('roomId'));
      const targetUserId = query.string('targetUserId');
      if (targetUserId !== user.id && !world.get(moderation).keepsOrder(room, user.id))
        throw new BusinessError('403', '仅主播可进行该操作');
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
      // Only punishType 4 lists anything. Another type, or a user without a room, gets an empty
      // page and no error.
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
      if (!all.keepsOrder(room, user.id)) throw new BusinessError('403', '仅主播可进行该操作');
      all.relieve(punishment);
      const person = world.get(people).get(punishment.personId);
      // Only the end of a mute is announced. A lifted kick or blacklisting changes the state
      // without news to the room.
      if (person && punishment.kind === 'mute')
        tellModeration(call, room, 'member_unmuted', person, '您已被解除禁言');
    }),
  ],
};
