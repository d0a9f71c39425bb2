/*
 * Gives the dev endpoints an operator's powers over live rooms: listing them, setting how busy
 * they are, warning, banning, ending, muting and kicking. Most requests name a phone and not a
 * room. personOn finds who is signed in on it, broadcastOn finds the broadcast that person runs or
 * watches, and the action is applied there. Bans and plain endings share forceEnd, which differs
 * only by whether a duration is given.
 */
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post, put } from '../../endpoint';
import { anchorBans, banDurations } from '../../world/live/anchor-bans';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import type { PunishmentKind } from '../../world/live/moderation';
import { noActivity, type RoomActivity, roomActivities } from '../../world/live/room-activities';
import { roomLocks } from '../../world/live/room-locks';
import { findRoom, GOODBYE } from '../../world/live/rooms';
import { tickets } from '../../world/live/tickets';
import { anchorAuths } from '../../world/people/anchor-auths';
import { type Person, people } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';
import type { World } from '../../world/world';
import { endBroadcast } from './live-broadcasting';
import { tellModeration } from './live-room-news';
import { punish } from './live-supervisor';

/**
 * The caller may be null because these endpoints are open to anybody. Whom a request concerns
 * comes from the device in the path.
 */
type PhoneCall = Call<Person | null, '/:device/'>;

const OPERATOR = 'operator';

function personOn({ world, path }: Pick<PhoneCall, 'world' | 'path'>): Person {
  // A phone without a session and a session whose person is unknown both end in the same 404.
  const person = world.get(people).get(world.get(sessions).personOn(path.device) ?? '');
  if (!person) throw new BusinessError('404', `Nobody is signed in on phone ${path.device}`, 404);
  return person;
}

/** The broadcast that is run from the phone, or else the one that whoever holds it came to last. */
function broadcastOn(call: Pick<PhoneCall, 'world' | 'path'>): Broadcast {
  const { id } = personOn(call);
  const all = call.world.get(broadcasts);
  // Newest arrival first: of two rooms joined at 100 and 250, the one from 250 leads. A watcher
  // who has no audience entry counts as 0 and sorts last.
  const joined = all
    .all()
    .filter(({ watchers }) => watchers.has(id))
    .sort((a, b) => (b.audience.get(id)?.since ?? 0) - (a.audience.get(id)?.since ?? 0));
  // Seeded anchors are on the air without a phone.
  const own = all.of(id);
  // A broadcast of one's own comes first only if a device controls it. Otherwise the room joined
  // last wins, and a broadcast of one's own without controls is what remains if none was joined.
  const found = own?.controls.length ? own : (joined[0] ?? own);
  if (!found) throw new BusinessError('404', `Phone ${call.path.device} is in no live room`, 404);
  return found;
}

function judge(call: PhoneCall, kind: PunishmentKind): void {
  punish(call, broadcastOn(call), kind, personOn(call), OPERATOR);
}

/** The anchor's phone keeps what it hears here for the page that comes when the broadcast has ended. */
function forceEnd(call: PhoneCall, duration: (typeof banDurations)[number] | null): void {
  const broadcast = broadcastOn(call);
  const { room } = broadcast;
  const reason = call.body.string('reason') || '直播内容违反平台规范';
  // A null duration skips the ban and leaves ban and terms null. Spreading null adds nothing, so a
  // plain ending sends the reason alone.
  const ban = duration && call.world.get(anchorBans).ban(room.anchorId, reason, duration);
  const terms = ban && {
    durationName: ban.durationName,
    permanent: ban.until === null,
    endTime: ban.until,
  };
  // The news goes out before endBroadcast, so the phone already has the reason when it learns that
  // the broadcast is over. The text field holds JSON, which the receiver has to parse.
  tellModeration(call, room, 'anchor_banned', {
    targetUserId: room.anchorId,
    text: JSON.stringify({ reason, ...terms }),
    punishText: '主播因违反平台规范，直播已被平台结束',
    reason,
  });
  endBroadcast(call, broadcast, ban ? 'ANCHOR_BANNED' : 'FORCE_ENDED');
}

/**
 * The first match wins, so the order ranks the kinds. A room with both a password and a ticket
 * shows its password, and one with both sorts of ticket counts as monthly.
 */
function kindOf(world: World, { room, controls, state }: Broadcast): string {
  const { single, monthly } = world.get(tickets).settingOf(room);
  const { password } = world.get(roomLocks).of(room);
  if (controls.length > 0) return `From a phone: ${state}`;
  if (room.title.startsWith(GOODBYE)) return 'About to end';
  if (password) return `Password ${password}`;
  if (monthly) return 'Monthly ticket';
  return single ? 'Ticket' : 'Free';
}

const roomRecord = (world: World, broadcast: Broadcast) => ({
  id: broadcast.room.id,
  title: broadcast.room.title,
  kind: kindOf(world, broadcast),
  viewers: broadcast.audience.size,
});

const MOST_A_SECOND = 1000;

/**
 * Only the names in noActivity are read, and other fields of the body are ignored. Each value is
 * forced into 0 to 1000: "50" gives 50, "abc" and -3 give 0, and 5000 gives 1000. A missing field
 * gives 0, so a request replaces the whole activity and doesn't add to the old one.
 */
function readActivity(body: JsonObjectReader): RoomActivity {
  const names = Object.keys(noActivity) as (keyof RoomActivity)[];
  const read = (name: string) => Math.min(Math.max(Number(body.value(name)) || 0, 0), MOST_A_SECOND);
  return Object.fromEntries(names.map((name) => [name, read(name)])) as unknown as RoomActivity;
}

/** What the operators of the service can do about live rooms, each for the room in which a phone is. */
export const liveOperator: Family = {
  endpoints: [
    get('/dev/rooms', 'anybody', ({ world }) =>
      world
        .get(broadcasts)
        .all()
        .map((broadcast) => roomRecord(world, broadcast)),
    ),
    /** One of each kind, so that whoever wants to try one finds it. */
    get('/dev/rooms/examples', 'anybody', ({ world }) => {
      const all = world
        .get(broadcasts)
        .all()
        .map((broadcast) => roomRecord(world, broadcast));
      // The map keeps the last room of each kind, since later entries overwrite earlier ones:
      // three free rooms leave only the third. Kinds with a state or a password in their name
      // count separately for each value.
      return [...new Map(all.map((room) => [room.kind, room])).values()];
    }),
    /** How much people do there by themselves, a second. */
    get(
      '/dev/rooms/:id/activity',
      'anybody',
      ({ world, path }) => world.get(roomActivities).get(path.id) ?? noActivity,
    ),
    put('/dev/rooms/:id/activity', 'anybody', ({ world, path, body }) => {
      world.get(roomActivities).set(findRoom(world, path.id).id, readActivity(body));
    }),
    post('/dev/devices/:device/live/activity', 'anybody', (call) => {
      call.world.get(roomActivities).set(broadcastOn(call).room.id, readActivity(call.body));
    }),

    post('/dev/devices/:device/live/warn', 'anybody', (call) => {
      const { room } = broadcastOn(call);
      const text = call.body.string('text');
      tellModeration(call, room, 'anchor_warned', { targetUserId: room.anchorId, text });
    }),
    post('/dev/devices/:device/live/ban', 'anybody', (call) => {
      const name = call.body.string('duration');
      // An unknown or missing duration falls back to the first in the list, so this endpoint never
      // ends a broadcast without a ban.
      forceEnd(call, banDurations.find((one) => one.name === name) ?? banDurations[0]);
    }),
    post('/dev/devices/:device/live/end', 'anybody', (call) => forceEnd(call, null)),
    post('/dev/devices/:device/live/unban', 'anybody', (call) => {
      // Goes by the person and not by a broadcast, because the ban has ended the one they had.
      call.world.get(anchorBans).lift(personOn(call).id);
    }),
    post('/dev/devices/:device/live/mute', 'anybody', (call) => judge(call, 'mute')),
    post('/dev/devices/:device/live/kick', 'anybody', (call) => judge(call, 'kick')),

    post('/dev/devices/:device/live/anchor', 'anybody', (call) => {
      call.world.get(anchorAuths).admit(personOn(call));
    }),
  ],
};
