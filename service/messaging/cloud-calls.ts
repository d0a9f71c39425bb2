/*
 * Answers the calls that a phone's SDK makes over its line to the cloud. answerCloudCall looks the
 * operation up by name in cloudCalls, runs it with the session and the arguments, and wraps the
 * result, or the CloudError that it threw, in one form of answer. The operations read and change
 * the world shared through session.service, and tell other lines of it through the hub. Who is
 * calling comes from the session: reading personId throws on a line that isn't signed in, so
 * operations that use it need a login first.
 */
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { type ImSdkConversation, type ImSdkMessage, imSdkCodes } from '@/host/channels/im-sdk';
import { tellCounts } from '../families/live/live-room-news';
import type { Service } from '../service';
import { doneRequests } from '../world/done-requests';
import { type Broadcast, broadcasts, enter, leave } from '../world/live/broadcasts';
import { cloudGroups } from '../world/messaging/cloud-groups';
import {
  type ChatMessage,
  type Conversation,
  conversations,
  otherIn,
  seenBy,
  unreadBy,
} from '../world/messaging/conversations';
import { relations } from '../world/people/relations';
import { CloudError } from './cloud-error';
import { ADMINISTRATOR, cloudIdOf, personIdOf } from './cloud-ids';
import type { CloudSession } from './cloud-session';
import { chatMessageFor, cloudMessage, sayOverCloud, signedBy, tellCloud } from './messaging-cloud';
import { inOwnName, isTooFast, mayHearGroup, mayTellGroup, mayTellPerson } from './ordinary-talk';

/**
 * The one description under which an account may write to itself. Under any other, send takes the
 * account's own id for an unknown user.
 */
const HANDOVER = 'mv_live_control_handover_v1';

/** As the cloud has it, in letters. */
const LONGEST = 12_000;

/**
 * What a call returns becomes the data of its answer. To refuse, it throws a CloudError.
 */
type Call = (session: CloudSession, args: JsonObjectReader) => unknown;

/** What the SDK asks of the cloud, under the SDK's names. What isn't here, the phone does by itself. */
export const cloudCalls: Readonly<Record<string, Call>> = {
  login: (session, args) => session.login(args.string('userId'), args.string('userSig')),
  logout: (session) => session.logout(),
  /** Heard, and no more: the service knows what everybody is called. */
  setSelfInfo: () => {},

  /** A phone that hasn't heard the answer sends the message again, under the same id. */
  sendMessage(session, args) {
    // The id is the phone's choice, so the person is part of the key: two people who happen to use
    // the same id don't share an answer.
    const name = `${session.personId}/message/${args.string('id')}`;
    return session.service.world.get(doneRequests).once(name, () => send(session, args));
  },
  // Marks messages as deleted for the caller alone; they stay in the conversation for the other
  // side. The ids come without a conversation, so those of the caller are gone through one by one.
  deleteMessages({ personId, service }, args) {
    const ids = args.value('ids');
    for (const conversation of service.world.get(conversations).of(personId)) {
      // Anything but a list matches nothing, and the call still answers without an error.
      const own = conversation.messages.filter(({ id }) => Array.isArray(ids) && ids.includes(id));
      const deleted = conversation.deleted.get(personId) ?? new Set();
      for (const { id } of own) deleted.add(id);
      // Needed at the first deletion, when the set has just been made and isn't in the map yet.
      conversation.deleted.set(personId, deleted);
    }
    changed(service, personId);
  },

  markC2cMessageAsRead(session, args) {
    const { personId, service } = session;
    const conversation = find(session, args.string('userId'));
    // One number stands for all that was read: the seq of the last message, or 0 where nothing was
    // said.
    conversation?.read.set(personId, conversation.messages.at(-1)?.seq ?? 0);
    changed(service, personId);
  },
  // The list names a conversation by a prefix and the cloud id, so c2c_u_42 has to become u_42
  // before it can be looked up.
  deleteConversation: (session, args) => clear(session, args.string('conversationId').replace(/^c2c_/, '')),
  clearC2cHistory: (session, args) => clear(session, args.string('userId')),
  getConversationList: ({ personId, service }) =>
    service.world
      .get(conversations)
      .of(personId)
      .map((conversation) => listed(service, personId, conversation)),
  getConversation(session, args) {
    const conversation = find(session, args.string('conversationId').replace(/^c2c_/, ''));
    return conversation && listed(session.service, session.personId, conversation);
  },
  // Gives one page, newest first, of what lies before lastMessageId. If the caller sees seqs 1 to
  // 50 and asks for 20, the first page runs from 50 to 31; asked again with the id of 31, it runs
  // from 30 to 11.
  getC2cHistory(session, args) {
    const { personId, service } = session;
    const conversation = find(session, args.string('userId'));
    if (!conversation) return [];
    // The user may have deleted that message since.
    const before =
      conversation.messages.find(({ id }) => id === args.string('lastMessageId'))?.seq ?? Infinity;
    // An id that isn't found has become Infinity, which lets everything through: the page then
    // starts at the newest message.
    const older = seenBy(conversation, personId).filter(({ seq }) => seq < before);
    const page = older.slice(-args.intValue('count', 20));
    // slice has made a new array, so reversing it in place doesn't touch the conversation.
    return page.reverse().map((message) => shown(service, personId, conversation, message));
  },
  getHistory(session, args) {
    const groupId = args.string('groupId');
    return session.hears(groupId) ? session.service.world.get(cloudGroups).talkOf(groupId) : [];
  },

  joinGroup(session, args) {
    const groupId = args.string('groupId');
    if (!session.isIn) throw new CloudError('not logged in');
    if (session.hears(groupId)) throw new CloudError('already a member', imSdkCodes.alreadyMember);
    const { world } = session.service;
    if (!world.get(cloudGroups).ownerOf(groupId)) throw new CloudError('no such group');
    if (!mayHearGroup(world, session.personId, groupId)) throw new CloudError('refused');
    session.hear(groupId);
    comeBack(session, groupId);
  },
  createGroup(session, args) {
    const groupId = args.string('groupId');
    const groups = session.service.world.get(cloudGroups);
    // What is sent to a person goes by their id: a group of that name would hear it.
    if (personIdOf(groupId) !== null || groupId === ADMINISTRATOR)
      throw new CloudError('no name for a group');
    const owner = groups.ownerOf(groupId);
    // The caller's own group is answered with the SDK's code for it, somebody else's with the
    // default code 1, so the phone can tell them apart.
    if (owner === session.personId) throw new CloudError('already yours', imSdkCodes.alreadyOwnGroup);
    if (owner) throw new CloudError('somebody else’s group');
    groups.make(groupId, session.personId);
  },
  quitGroup(session, args) {
    const groupId = args.string('groupId');
    if (session.service.world.get(cloudGroups).ownerOf(groupId) === session.personId)
      throw new CloudError('the owner stays', imSdkCodes.ownerStays);
    session.ignore(groupId);
    goAway(session, groupId);
  },
};

/**
 * Goes one of three ways: to a group, to the sender's own account, or to another person. A groupId
 * decides first, and a receiver beside it is ignored.
 */
function send(session: CloudSession, args: JsonObjectReader): ImSdkMessage {
  const { personId, service, line } = session;
  const { world, hub } = service;
  const [receiver, groupId] = [args.string('receiver'), args.string('groupId')];
  const [description, data] = [args.string('description'), args.string('data')];
  // Holds for all three ways: 12,000 letters still pass, 12,001 don't.
  if (data.length > LONGEST) throw new CloudError('too long');
  const own = cloudIdOf(personId);
  const written = (to: Pick<ImSdkMessage, 'groupId' | 'userId'>, text = data) => ({
    ...cloudMessage(own, description, text, to),
    ...signedBy(world, personId),
  });
  if (groupId) {
    if (!session.hears(groupId) || !mayTellGroup(world, personId, groupId, data))
      throw new CloudError('refused', imSdkCodes.mayNotTalk);
    if (isTooFast(world, personId, true)) throw new CloudError('too fast');
    // Kept and told is the text that inOwnName returns, not the one that the phone sent.
    const message = written({ groupId, userId: null }, inOwnName(world, personId, groupId, data));
    world.get(cloudGroups).keep(groupId, message);
    tellCloud(hub, groupId, 'newMessage', message, line);
    return message;
  }
  // A handover passes between the lines of one account. It is told but not kept, and skips the
  // speed check.
  if (receiver === own && description === HANDOVER) {
    const message = written({ groupId: null, userId: own });
    tellCloud(hub, own, 'newMessage', message, line);
    return message;
  }
  // Null for a group and for the administrator as well, so neither can be written to as a person.
  const otherId = personIdOf(receiver);
  if (otherId === null || otherId === personId) throw new CloudError('no such user', imSdkCodes.unknownUser);
  if (description !== 'mv_protocol' || !mayTellPerson(world, personId, otherId, data))
    throw new CloudError('refused');
  if (isTooFast(world, personId, false)) throw new CloudError('too fast');
  return sayOverCloud(service, personId, otherId, data, line);
}

/** A phone that had been away for too long hears its room again: whoever holds it is there, and may give something. */
function comeBack({ personId, line, service }: CloudSession, groupId: string): void {
  const broadcast = broadcastIn(service, groupId);
  if (!broadcast?.viewers.has(personId)) return;
  // Has to be asked before enter, so that the counts are told only for somebody who is new to the
  // audience.
  const wasThere = broadcast.audience.has(personId);
  enter(broadcast, personId, line.device);
  if (!wasThere) tellCounts(service, broadcast);
}

/** Whoever is let in and leaves at once may be signed off by the service before the cloud hears that they have come. */
function goAway({ personId, line, service }: CloudSession, groupId: string): void {
  const broadcast = broadcastIn(service, groupId);
  if (broadcast && leave(broadcast, personId, line.device)) tellCounts(service, broadcast);
}

const broadcastIn = ({ world }: Service, groupId: string): Broadcast | undefined =>
  world
    .get(broadcasts)
    .all()
    .find(({ room }) => room.channelId === groupId);

/** For one side only. */
function clear(session: CloudSession, userId: string): void {
  const conversation = find(session, userId);
  // Only a mark is set: with a last seq of 57, all up to 57 is cleared for this person, and the
  // messages stay for the other.
  conversation?.cleared.set(session.personId, conversation.messages.at(-1)?.seq ?? 0);
  changed(session.service, session.personId);
}

const find = ({ personId, service }: CloudSession, userId: string): Conversation | null =>
  service.world.get(conversations).find(personId, personIdOf(userId) ?? '');

/**
 * Goes to the channel that a line joins at login, so that the account's other phones learn of the
 * change too.
 */
const changed = ({ hub }: Service, personId: string) =>
  tellCloud(hub, cloudIdOf(personId), 'conversationChanged');

const shown = (service: Service, personId: string, conversation: Conversation, message: ChatMessage) =>
  chatMessageFor(service, personId, otherIn(conversation, personId), message);

function listed(service: Service, personId: string, conversation: Conversation): ImSdkConversation {
  const otherId = otherIn(conversation, personId);
  // Taken from what this person still sees, so the other side may have a different last message.
  const last = seenBy(conversation, personId).at(-1);
  return {
    id: `c2c_${cloudIdOf(otherId)}`,
    type: 1,
    userId: cloudIdOf(otherId),
    groupId: null,
    showName: signedBy(service.world, otherId).nickName,
    unreadCount: unreadBy(conversation, personId),
    receiveOption: service.world.get(relations).hasMuted(personId, otherId) ? 2 : 0,
    lastMessage: last ? shown(service, personId, conversation, last) : null,
  };
}

/** Answers one call of a line in the form that the phone's SDK hands on. */
export function answerCloudCall(session: CloudSession, call: JsonObjectReader): object {
  // Object turns missing arguments, undefined or null, into an empty object for the reader.
  const args = new JsonObjectReader(Object(call.value('args')));
  try {
    const name = call.string('op');
    // Without hasOwn, inherited names such as toString would pass for operations.
    const answer = Object.hasOwn(cloudCalls, name) ? cloudCalls[name] : undefined;
    if (!answer) throw new CloudError('unknown operation');
    // JSON leaves out undefined, so null keeps data in the answer of a call that returns nothing.
    return { id: call.string('id'), code: 0, desc: '', data: answer(session, args) ?? null };
  } catch (error) {
    // Only a refusal becomes an answer; any other error goes on to whoever called.
    if (!(error instanceof CloudError)) throw error;
    return { id: call.string('id'), code: error.code, desc: error.message, data: null };
  }
}
