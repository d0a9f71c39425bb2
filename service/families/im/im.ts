/*
 * Gives users their account at the messaging cloud, lists and pages their conversations, keeps
 * what they have read, and runs their line to customer service. The channel's name decides the
 * kind: `isService` knows service channels by their prefix, and any other name is read as that of
 * a person. For the service line `createChannel` has to come first; `updateChannel` and
 * `sendAutoReply` refuse until the user's channel exists. Reading all that customer service said
 * also settles the notifications about it.
 */
import { clock } from '@/core/async/clock';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { cloudIdOf } from '../../messaging/cloud-ids';
import { sayOverCloud } from '../../messaging/messaging-cloud';
import { signatureOf } from '../../messaging/signatures';
import { avatar } from '../../pictures/avatar';
import { happenings } from '../../world/happenings';
import {
  type ChatMessage,
  type Conversation,
  CUSTOMER_SERVICE,
  conversations,
  otherIn,
  seenBy,
  textPayload,
  unreadBy,
} from '../../world/messaging/conversations';
import { notifications } from '../../world/messaging/notifications';
import {
  employees,
  newServiceChannel,
  type ServiceChannel,
  serviceChannels,
} from '../../world/messaging/service-channels';
import { type Person, people } from '../../world/people/people';
import { channelWith, personIn } from './im-private';

/**
 * The two channel types on the wire. `bootstrap` and `channelRecord` send them as numbers, `sync`
 * as text.
 */
const PERSONAL = 1;
const SERVICE = 3;
const LARGEST_SYNC = 100;
const SHOP = '墨凡客服';

/** The service's word for its users at the messaging cloud. */
export const cloudAccountOf = (user: Person) => ({
  uid: cloudIdOf(user.id),
  nickName: user.nickName,
  avatarUrl: user.avatar,
  provider: 'tencent',
  sdkAppId: 1_400_000_001,
  ...signatureOf(user.id),
});

/**
 * Clock times are in milliseconds, the message times on the wire in whole seconds, rounded down:
 * 1,999 becomes 1.
 */
const seconds = (at: number) => Math.floor(at / 1000);
/**
 * Customer service goes out under its own id; only people's ids are turned into cloud ids.
 */
const senderOf = ({ fromId }: ChatMessage) => (fromId === CUSTOMER_SERVICE ? fromId : cloudIdOf(fromId));
/**
 * Looks at the prefix and nothing else; whose channel it is gets checked in `conversationIn` and
 * `ownChannel`.
 */
const isService = (channelId: string) => channelId.startsWith('2_1_1_');

/** The caller's conversation by the name that the app has for it. */
function conversationIn({ world, user }: Call<Person>, channelId: string): Conversation | null {
  // Needed because the look-up below uses only the caller and customer service, not the channel's
  // name: without it, another user's channel name would quietly open the caller's own
  // conversation.
  if (isService(channelId) && world.get(serviceChannels).get(user.id)?.id !== channelId)
    throw new BusinessError('403', '无权访问该会话');
  const otherId = isService(channelId) ? CUSTOMER_SERVICE : personIn(channelId);
  return world.get(conversations).find(user.id, otherId);
}

/**
 * Leaves out the line to customer service, which has its own request for the channel.
 */
function bootstrap({ world, user }: Call<Person>) {
  return world
    .get(conversations)
    .of(user.id)
    .filter(({ between }) => !between.includes(CUSTOMER_SERVICE))
    .map((conversation) => {
      const seen = seenBy(conversation, user.id);
      const last = seen.at(-1);
      // `recents` holds the last five messages, the newest first: of 1 to 8 it gives 8, 7, 6, 5,
      // 4. When nothing is seen, the fields about the last message have no value and `recents` is
      // empty.
      return {
        channelId: channelWith(otherIn(conversation, user.id)),
        channelType: PERSONAL,
        unread: unreadBy(conversation, user.id),
        timestamp: last && seconds(last.at),
        lastMsgSeq: last?.seq,
        lastClientMsgNo: last?.id,
        recents: seen
          .slice(-5)
          .reverse()
          .map(({ at, payload }) => ({ timestamp: seconds(at), payload })),
      };
    });
}

/** From a message on, to the newer ones or (pull mode 0) back to the older ones; without one from the newest. */
function sync(call: Call<Person>) {
  const { world, user, body } = call;
  const channelId = body.string('channel_id');
  const conversation = conversationIn(call, channelId);
  // At least one and at most a hundred: a limit of 0 becomes 1, and 500 becomes 100.
  const limit = Math.min(Math.max(body.intValue('limit', 20), 1), LARGEST_SYNC);
  const start = body.intValue('start_message_seq');
  const isForward = body.intValue('pull_mode') === 1;
  const all = conversation ? seenBy(conversation, user.id) : [];
  // The start itself is included both ways, so a caller who goes on from the last message they
  // have gets it once more. A start of 0 means no bound when going back.
  const beyond = all.filter(({ seq }) => (isForward ? seq >= start : start === 0 || seq <= start));
  // Takes the messages next to the start, in rising order either way. Of 1 to 50 with start 30 and
  // limit 20, going back gives 11 to 30 and going forward 30 to 49; both leave some over, so
  // `more` is 1.
  const found = isForward ? beyond.slice(0, limit) : beyond.slice(-limit);
  return {
    messages: found.map((message) => {
      // Customer service is not among the people, so a sender who isn't found gets the shop's name
      // and user type 2.
      const sender = world.get(people).get(message.fromId);
      return {
        messageId: message.id,
        clientMsgNo: message.id,
        messageSeq: message.seq,
        timestamp: seconds(message.at),
        fromUid: senderOf(message),
        channelId,
        channelType: String(isService(channelId) ? SERVICE : PERSONAL),
        payload: message.payload,
        nickName: sender?.nickName ?? SHOP,
        pic: sender?.avatar,
        sendUserType: sender ? 1 : 2,
        setting: 0,
      };
    }),
    startMessageSeq: found[0]?.seq ?? 0,
    endMessageSeq: found.at(-1)?.seq ?? 0,
    more: beyond.length > found.length ? 1 : 0,
  };
}

/** Who has read what customer service said needn't be told of it any more. */
function knowOfAnswers({ world, user }: Call<Person>): void {
  const told = world.get(notifications).of(user.id);
  const unread = told.filter(({ news, readAt }) => news.what === 'serviceUnheard' && readAt === null);
  // Changes the stored notifications themselves, so a second call finds none unread.
  for (const one of unread) one.readAt = clock.now();
  // Told only if something has changed, so repeated reading causes no news.
  if (unread.length > 0) world.get(happenings).tell('notificationsRead', user.id);
}

/**
 * `userIsOnline` depends on the employee: it stays 0 until `updateChannel` has put somebody on the
 * channel.
 */
const channelRecord = (user: Person, channel: ServiceChannel) => ({
  channelId: channel.id,
  conversationId: channel.id,
  provider: 'tencent',
  peerUserId: CUSTOMER_SERVICE,
  version: 1,
  uid: cloudIdOf(user.id),
  nickName: SHOP,
  pic: avatar.path('animal', CUSTOMER_SERVICE),
  shopStatus: 1,
  shopName: SHOP,
  employeeName: channel.employee,
  imChannel: {
    channelId: channel.id,
    channelType: SERVICE,
    sendAutoReply: channel.hasAutoReplied ? 1 : 0,
    personReplyTime: beijingTime(channel.answeredAt),
  },
  userIsOnline: channel.employee ? 1 : 0,
  isWhiteUser: 0,
  isDestroy: 0,
});

/**
 * A user without a channel and a user who names a channel not their own get the same 404. After
 * the check the channel is sure to exist.
 */
function ownChannel({ world, user }: Call<Person>, channelId: string): ServiceChannel {
  const channel = world.get(serviceChannels).get(user.id);
  if (channel?.id !== channelId) throw new BusinessError('404', '客服会话不存在');
  return channel;
}

/** Who the users are at the messaging cloud, what they have said there, and their line to customer service. */
export const im: Family = {
  digits: ['messageId'],
  endpoints: [
    post('/p/wuKongIm/registerOrLogin', 'user', ({ user }) => cloudAccountOf(user)),
    get('/p/wuKongIm/private/conversation/bootstrap', 'user', bootstrap),
    post('/p/wuKongIm/conversations/setUnread', 'user', (call) => {
      const { user, body } = call;
      const conversation = conversationIn(call, body.string('channel_id'));
      if (!conversation) return;
      const read = conversation.read.get(user.id) ?? 0;
      // Nobody has read what is still to be said.
      const newest = conversation.messages.at(-1)?.seq ?? 0;
      // The mark never goes back and never passes the newest message. With 5 read and 8 the
      // newest, a `maxSeq` of 3 leaves 5, and 12 gives 8.
      conversation.read.set(user.id, Math.max(read, Math.min(newest, body.intValue('maxSeq'))));
      // Has to come after the mark is set, since the unread count depends on it. The notifications
      // are settled once nothing is left unread, not at partial reading.
      if (isService(body.string('channel_id')) && unreadBy(conversation, user.id) === 0) knowOfAnswers(call);
    }),
    post('/p/wuKongIm/channel/messageSync', 'user', sync),

    post('/p/wuKongIm/getShopChannelInfo', 'user', ({ world, user }) => {
      const channel = world.get(serviceChannels).get(user.id);
      // A user who has no channel yet gets an empty answer here, not an error.
      return channel && channelRecord(user, channel);
    }),
    post('/p/wuKongIm/createChannel', 'user', ({ world, user }) => {
      const all = world.get(serviceChannels);
      // One channel for each user: a second creation would replace the first, with its employee
      // and its reply mark.
      if (all.has(user.id)) throw new BusinessError('A00001', '客服会话已创建');
      const channel = newServiceChannel(user.id);
      all.set(user.id, channel);
      return channelRecord(user, channel);
    }),
    /** Finds somebody who is there. */
    post('/p/wuKongIm/updateChannel', 'user', (call) => {
      const channel = ownChannel(call, call.body.string('channelId'));
      // An employee already there stays. Otherwise the user's number picks one, so the choice can
      // be repeated: with three employees, number 10 gets the one at index 1. The list must not be
      // empty.
      channel.employee ||= employees[call.user.userNo % employees.length] as string;
      return channelRecord(call.user, channel);
    }),
    post('/p/wuKongIm/sendAutoReply', 'user', (call) => {
      const { user, query } = call;
      // The channel's id is read from the query here, whereas `updateChannel` reads it from the
      // body.
      const channel = ownChannel(call, query.string('channelId'));
      if (channel.hasAutoReplied) return;
      // Marked before the message goes out, so that a repeated request ends at the line above and
      // the greeting is said once.
      channel.hasAutoReplied = true;
      const text = '你好，这里是墨凡客服，已收到你的消息，我们会尽快回复～';
      sayOverCloud(call, CUSTOMER_SERVICE, user.id, textPayload(text, 'customer_service'));
    }),
  ],
};
