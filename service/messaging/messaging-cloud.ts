import { randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import type { ImSdkMessage } from '@/host/channels/im-sdk';
import type { Service } from '../service';
import type { Connection, Hub } from '../sockets/hub';
import { type ChatMessage, CUSTOMER_SERVICE, conversations } from '../world/messaging/conversations';
import { people } from '../world/people/people';
import type { World } from '../world/world';
import { ADMINISTRATOR, cloudIdOf, personIdOf } from './cloud-ids';

/** Where the hub has what the cloud carries to a room's group, or to a person by their id there. */
export const cloudChannel = (id: string): string => `cloud:${id}`;

export type CloudEvent =
  'kickedOffline' | 'userSigExpired' | 'newMessage' | 'newConversation' | 'conversationChanged';

const encoded = (ev: CloudEvent, data: unknown = null) => JSON.stringify({ ev, data });

/** To everybody who hears an id, but for the line that it comes from. Answers how many that are. */
export function tellCloud(hub: Hub, id: string, ev: CloudEvent, data?: unknown, but?: Connection): number {
  const news = encoded(ev, data);
  const lines = hub.members(cloudChannel(id)).filter((line) => line !== but);
  for (const line of lines) line.sendSoon(news);
  return lines.length;
}

/** Whether anybody is there to hear it. */
export const isHeard = (hub: Hub, id: string): boolean => hub.members(cloudChannel(id)).length > 0;

/** Rises with each message, and with each start of the service. */
let sequence = clock.now();

/** One of the app's own messages, signed by nobody yet. */
export const cloudMessage = (
  sender: string,
  kind: string,
  data: string,
  to: Pick<ImSdkMessage, 'groupId' | 'userId'>,
): ImSdkMessage => ({
  id: randomUUID(),
  timestamp: Math.floor(clock.now() / 1000),
  sender,
  nickName: null,
  faceUrl: null,
  status: 2,
  elementType: 2,
  text: null,
  data,
  description: kind,
  sequence: String(++sequence),
  isSelf: false,
  ...to,
});

/**
 * What is only said and kept nowhere: news of a live room, commands. It comes from the service itself where nobody else
 * is named. Answers how many lines heard it.
 */
export function sendOverCloud(
  hub: Hub,
  { to, kind, data, from = ADMINISTRATOR }: CloudSending & { from?: string },
): number {
  const isToPerson = personIdOf(to) !== null;
  const target = { groupId: isToPerson ? null : to, userId: isToPerson ? from : null };
  return tellCloud(hub, to, 'newMessage', cloudMessage(from, kind, data, target));
}

interface CloudSending {
  /** A group's id or a person's. */
  to: string;
  /** What the app takes the text for: news of a live room, a message of a chat, or a command. */
  kind: 'mv_live' | 'mv_protocol' | 'mv_command';
  data: string;
}

/** Whose name and face a message carries. */
export function signedBy(world: World, personId: string): Pick<ImSdkMessage, 'nickName' | 'faceUrl'> {
  const person = world.get(people).get(personId);
  const nickName = person?.nickName ?? (personId === CUSTOMER_SERVICE ? '墨凡客服' : null);
  return { nickName, faceUrl: person?.avatar ?? null };
}

/** One message of a conversation, as one side sees it. */
export function chatMessageFor(
  { world }: Pick<Service, 'world'>,
  viewerId: string,
  otherId: string,
  { id, seq, fromId, at, payload }: ChatMessage,
): ImSdkMessage {
  return {
    ...cloudMessage(cloudIdOf(fromId), 'mv_protocol', payload, { groupId: null, userId: cloudIdOf(otherId) }),
    ...signedBy(world, fromId),
    id,
    timestamp: Math.floor(at / 1000),
    sequence: String(seq),
    isSelf: fromId === viewerId,
  };
}

/** Says something in a conversation of two: both find it there, and all their lines but the sending one hear it. */
export function sayOverCloud(
  service: Pick<Service, 'world' | 'hub'>,
  fromId: string,
  toId: string,
  payload: string,
  line?: Connection,
): ImSdkMessage {
  const { world, hub } = service;
  const isFirst = !world.get(conversations).find(fromId, toId)?.messages.length;
  const said = world.get(conversations).say(fromId, toId, payload);
  const own = chatMessageFor(service, fromId, toId, said);
  for (const [personId, message] of [
    [toId, chatMessageFor(service, toId, fromId, said)],
    [fromId, own],
  ] as const) {
    tellCloud(hub, cloudIdOf(personId), 'newMessage', message, line);
    tellCloud(hub, cloudIdOf(personId), isFirst ? 'newConversation' : 'conversationChanged');
  }
  return own;
}
