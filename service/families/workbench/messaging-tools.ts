/*
 * Lets a person at the workbench see a phone's messaging sessions, end them, and send messages to
 * them in somebody's name. Kicking, expiring and saying go through `sessionsOn`, which takes only
 * sessions that are signed in; the list shows the others as well. A message goes either to the
 * room that the phone is in or to the person who is signed in on it.
 */
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { ADMINISTRATOR, cloudIdOf } from '../../messaging/cloud-ids';
import { type CloudSession, cloudSessionsOf } from '../../messaging/cloud-session';
import { sayOverCloud, sendOverCloud } from '../../messaging/messaging-cloud';
import { broadcasts } from '../../world/live/broadcasts';
import { CUSTOMER_SERVICE, textPayload } from '../../world/messaging/conversations';
import { accounts } from '../../world/people/accounts';
import { people } from '../../world/people/people';
import type { World } from '../../world/world';

type DeviceCall = Pick<Call<unknown>, 'world' | 'hub' | 'body'> & { readonly path: { device: string } };

/** The device's sessions that are signed in: one for each page. */
function sessionsOn({ hub, path }: DeviceCall): readonly CloudSession[] {
  const sessions = cloudSessionsOf(hub, path.device).filter(({ isIn }) => isIn);
  // An empty list ends in an error here, so callers may rely on at least one session.
  if (sessions.length === 0) throw new BusinessError('404', 'Nobody is signed in to messaging there', 404);
  return sessions;
}

/** Null for the administrator, who is no side of a conversation. */
function speakerIn(world: World, name: string): string | null {
  if (name === ADMINISTRATOR) return null;
  if (name === CUSTOMER_SERVICE) return name;
  // Any other name is taken for a mobile number, and the sender is the person behind that account.
  const account = world.get(accounts).withMobile(name);
  if (!account) throw new BusinessError('404', `No account has the number ${name}`, 404);
  return account.personId;
}

/** Words are put into the form that the app sends; an object goes as it is, whatever it claims. */
function say(call: DeviceCall): void {
  const { world, hub, body } = call;
  // The cast holds because `sessionsOn` throws rather than return an empty list. The first session
  // alone gives the room and the receiver, however many pages are signed in.
  const [session] = sessionsOn(call) as [CloudSession];
  const speaker = speakerIn(world, body.string('from'));
  const from = speaker === null ? ADMINISTRATOR : cloudIdOf(speaker);
  const text = body.string('text');
  // Only the first character that is no space decides, so a text such as `{oops` counts as an
  // object too and goes out unparsed.
  const isObject = text.trim().startsWith('{');
  if (body.string('to') === 'room') {
    const [to] = session.groups;
    if (!to) throw new BusinessError('404', 'That phone is in no room', 404);
    const broadcast = world
      .get(broadcasts)
      .all()
      .find(({ room }) => room.channelId === to);
    const nickname = world.get(people).get(speaker ?? '')?.nickName;
    // JSON.stringify leaves out what is undefined, so a room without a broadcast sends no
    // `liveRecordId`.
    const words = { content: text, liveRecordId: broadcast?.id, nickname, type: 1001 };
    sendOverCloud(hub, { from, to, kind: 'mv_live', data: isObject ? text : JSON.stringify(words) });
  } else if (speaker !== null && !isObject) {
    const scene = speaker === CUSTOMER_SERVICE ? 'customer_service' : 'private';
    sayOverCloud(call, speaker, session.personId, textPayload(text, scene));
  } else {
    // Objects from anybody and all words of the administrator end here, and go out without the
    // payload that the branch above wraps around words.
    const to = cloudIdOf(session.personId);
    sendOverCloud(hub, { from, to, kind: 'mv_command', data: text });
  }
}

/** What a person at the workbench does to a phone's messaging. */
export const messagingTools: Family = {
  endpoints: [
    get('/dev/devices/:device/messaging', 'anybody', ({ hub, path, world }) =>
      cloudSessionsOf(hub, path.device).map(({ line, groups }) => ({
        user: world.get(people).get(line.user ?? '')?.nickName,
        groups: groups.join(' '),
      })),
    ),
    post('/dev/devices/:device/messaging/kick', 'anybody', (call) => {
      for (const session of sessionsOn(call)) session.kick();
    }),
    post('/dev/devices/:device/messaging/expire', 'anybody', (call) => {
      for (const session of sessionsOn(call)) session.expire();
    }),
    post('/dev/devices/:device/messaging/say', 'anybody', say),
  ],
};
