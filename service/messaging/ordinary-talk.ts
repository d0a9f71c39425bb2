import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { speakerIn } from '../families/live/room-speaker';
import { follows } from '../world/community/follows';
import { limits } from '../world/limits';
import { broadcasts } from '../world/live/broadcasts';
import { moderation } from '../world/live/moderation';
import { roomLocks } from '../world/live/room-locks';
import { type Room, rooms } from '../world/live/rooms';
import { watchRights } from '../world/live/watch-rights';
import { CUSTOMER_SERVICE, conversations } from '../world/messaging/conversations';
import { accounts } from '../world/people/accounts';
import { people } from '../world/people/people';
import { relations } from '../world/people/relations';
import type { World } from '../world/world';

const VIEWERS_TEXT = 1001;
const END_OF_PREVIEW = '您的试看已结束';

/** Whether an account that doesn't speak for the service may say this to a room's group. */
export function mayTellGroup(world: World, personId: string, groupId: string, data: string): boolean {
  if (world.get(accounts).isMuted(personId)) return false;
  const sent = objectIn(data);
  const content = typeof sent?.content === 'string' ? sent.content.trim() : '';
  if (!sent || sent.type !== VIEWERS_TEXT || !content || objectIn(content)) return false;
  if (isForServiceOnly(sent) || content.includes(END_OF_PREVIEW)) return false;
  // Nobody is of the staff by their own word, or somebody else.
  if ('sender_role' in sent || 'senderRole' in sent) return false;
  if (sent.profile_id !== undefined && String(sent.profile_id) !== personId) return false;
  const room = roomWith(world, groupId);
  const broadcast = room && world.get(broadcasts).of(room.id);
  if (!broadcast) return true;
  if (!world.get(roomLocks).admits(room, personId)) return false;
  const order = world.get(moderation);
  if (sent.is_supervisor === true && !order.keepsOrder(room, personId)) return false;
  return order.against(room, broadcast.id, personId).length === 0;
}

/**
 * A text as the others get it: nobody has a name, a level or a badge by their own word. What isn't said in a room stays as
 * it is.
 */
export function inOwnName(world: World, personId: string, groupId: string, data: string): string {
  const [room, person] = [roomWith(world, groupId), world.get(people).get(personId)];
  const sent = objectIn(data);
  if (!room || !person || !sent) return data;
  const { content, emoji, liveRecordId } = sent;
  return encodeJson({ content, emoji, liveRecordId, ...speakerIn(world, room, person), type: VIEWERS_TEXT });
}

/** Nobody types faster. What is said to a room reaches every phone there. */
export function isTooFast(world: World, personId: string, toGroup: boolean): boolean {
  const all = world.get(limits);
  return toGroup
    ? !all.allows(`room texts/${personId}`, 10, 2000)
    : !all.allows(`texts/${personId}`, 1200, 60_000);
}

/** Whoever was shut out of a room, or doesn't know its password, doesn't hear what is said there either. */
export function mayHearGroup(world: World, personId: string, groupId: string): boolean {
  const room = roomWith(world, groupId);
  const broadcast = room && world.get(broadcasts).of(room.id);
  if (!broadcast) return true;
  const { isShutOut, knowsPassword } = watchRights(world, broadcast, personId);
  return !isShutOut && knowsPassword;
}

/** So many messages somebody may send who isn't followed back, until they are answered. */
const MOST_UNANSWERED = 3;
const GIVEN_UP = 3;

/** Why somebody may not write to another person; empty when they may. */
export function objectionTo(world: World, personId: string, otherId: string): string {
  const all = world.get(relations);
  if (all.hasBlocked(personId, otherId) || all.hasBlocked(otherId, personId)) return '暂时无法发送消息';
  if (world.get(accounts).statusOf(otherId) === GIVEN_UP) return '该用户已注销';
  const messages = world.get(conversations).find(personId, otherId)?.messages ?? [];
  const unanswered = messages.length - 1 - messages.findLastIndex(({ fromId }) => fromId === otherId);
  const mayGoOn = unanswered < MOST_UNANSWERED || world.get(follows).has(otherId, personId);
  return mayGoOn ? '' : '对方回复或关注你后，才能继续发送消息';
}

/** The same for what is said to one other person. */
export function mayTellPerson(world: World, personId: string, otherId: string, data: string): boolean {
  if (world.get(accounts).isMuted(personId)) return false;
  if (otherId !== CUSTOMER_SERVICE && objectionTo(world, personId, otherId)) return false;
  const sent = objectIn(data);
  return sent !== null && sent.type !== 'system' && isJsonObject(sent.body) && !isForServiceOnly(sent);
}

const roomWith = (world: World, groupId: string): Room | undefined =>
  [...world.get(rooms).values()].find(({ channelId }) => channelId === groupId);

const isForServiceOnly = (sent: JsonObject): boolean =>
  'cmd' in sent || 'command' in sent || 'signalType' in sent || sent.scene === 'live_room';

function objectIn(data: string): JsonObject | null {
  try {
    const sent = decodeJson(data);
    return isJsonObject(sent) ? sent : null;
  } catch {
    return null;
  }
}
