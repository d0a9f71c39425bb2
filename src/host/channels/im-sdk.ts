import { channel, method } from '../channel';
import { listOf, nothing, number, orNull, record, type Shape, text, truth } from '../shapes';

/** What else a call may end with than 0, as far as it means something to the app. All other codes are only logged. */
export const imSdkCodes = {
  notInitialized: 6013,
  signatureExpired: 70001,
  /** The cloud has never heard of that user. */
  unknownUser: 70107,
  alreadyMember: 10013,
  alreadyOwnGroup: 10025,
  ownerStays: 10009,
  /** Who has sent it may not talk in that group now. */
  mayNotTalk: 10017,
} as const;

/** 0 is success. The data of a call that failed is null. */
export interface ImSdkAnswer<T> {
  readonly code: number;
  readonly desc: string;
  readonly data: T | null;
}

const answer = <T>(data: Shape<T>): Shape<ImSdkAnswer<T>> =>
  record<ImSdkAnswer<T>>({ code: number, desc: text, data: orNull(data) });
const done = answer<void>(nothing);

export interface ImSdkMessage {
  readonly id: string;
  /** In seconds since the epoch. */
  readonly timestamp: number;
  /** Who sent it, by the cloud's word. */
  readonly sender: string;
  readonly nickName: string | null;
  readonly faceUrl: string | null;
  /** Null in a conversation of two. */
  readonly groupId: string | null;
  /** The other side of a conversation of two, on one's own messages too; null in a group. */
  readonly userId: string | null;
  /** 6 for one that was taken back. */
  readonly status: number;
  /** 1 for a text, 2 for a custom message. */
  readonly elementType: number;
  /** Of a text. */
  readonly text: string | null;
  /** Of a custom message: what it carries, and which of the app's kinds it is. */
  readonly data: string | null;
  readonly description: string | null;
  /** An integer above 0 that rises with each message of the conversation. */
  readonly sequence: string;
  readonly isSelf: boolean;
}

export interface ImSdkConversation {
  /** `c2c_` or `group_`, and the id of the other side or of the group. */
  readonly id: string;
  /** 1 for a conversation of two, 2 for a group. */
  readonly type: number;
  readonly userId: string | null;
  readonly groupId: string | null;
  readonly showName: string | null;
  readonly unreadCount: number;
  /** 0 where messages come with a sound. */
  readonly receiveOption: number;
  readonly lastMessage: ImSdkMessage | null;
}

const message: Shape<ImSdkMessage> = record<ImSdkMessage>({
  id: text,
  timestamp: number,
  sender: text,
  nickName: orNull(text),
  faceUrl: orNull(text),
  groupId: orNull(text),
  userId: orNull(text),
  status: number,
  elementType: number,
  text: orNull(text),
  data: orNull(text),
  description: orNull(text),
  sequence: text,
  isSelf: truth,
});

const conversation: Shape<ImSdkConversation> = record<ImSdkConversation>({
  id: text,
  type: number,
  userId: orNull(text),
  groupId: orNull(text),
  showName: orNull(text),
  unreadCount: number,
  receiveOption: number,
  lastMessage: orNull(message),
});

const messages = answer(listOf(message));

/** The newest page, or that before a message. */
export interface ImSdkHistoryPage {
  readonly count: number;
  readonly lastMessageId: string | null;
}

/**
 * The messaging cloud's SDK, call by call. Every call is answered with a code and, on success, its data.
 *
 * - `initialize` runs once in a run of the app and tries no connection.
 * - `login` answers when the user is signed in and connected, or can't be. Another session of the same user stays signed
 *   in beside this one. From then on the SDK keeps the connection up by itself.
 * - `getLoginStatus` answers 1 while somebody is signed in, connected or not, 2 during a sign-in, else 3: also after
 *   `kickedOffline` and `userSigExpired`, which end the session.
 * - `setSelfInfo` changes only what isn't null: how the user's messages are signed.
 * - `createCustomMessage` answers the id under which `sendMessage` then sends it, to a user or to a group.
 * - `sendMessage` answers the message as the other side gets it; this device isn't told of it by `newMessage`, the
 *   user's other devices are. A message to the user themselves goes to their other devices and is kept nowhere.
 * - `getC2cHistory` answers what the cloud has, the newest first; `getHistory` the same of a group, or what the device
 *   itself has kept.
 * - The owner of a group can't quit it.
 * - `getConversationList` answers all of them.
 * - `deleteConversation`, `deleteMessages` and `clearC2cHistory` are for this user only.
 *
 * What is missed without a connection isn't told later: whoever needs it reads the history.
 */
export const imSdkChannel = channel(
  'morvane/im_sdk',
  {
    initialize: method<{ sdkAppId: number }, ImSdkAnswer<void>>(done),
    login: method<{ userId: string; userSig: string }, ImSdkAnswer<void>>(done),
    logout: method<void, ImSdkAnswer<void>>(done),
    getLoginStatus: method<void, ImSdkAnswer<number>>(answer(number)),
    getLoginUser: method<void, ImSdkAnswer<string>>(answer(text)),
    setSelfInfo: method<{ nickName: string | null; faceUrl: string | null }, ImSdkAnswer<void>>(done),

    createCustomMessage: method<
      { data: string; description: string; extension: string | null },
      ImSdkAnswer<{ id: string }>
    >(answer(record<{ id: string }>({ id: text }))),
    /** Exactly one of the two ids isn't empty. */
    sendMessage: method<{ id: string; receiver: string; groupId: string }, ImSdkAnswer<ImSdkMessage>>(
      answer(message),
    ),
    deleteMessages: method<{ ids: readonly string[] }, ImSdkAnswer<void>>(done),

    markC2cMessageAsRead: method<{ userId: string }, ImSdkAnswer<void>>(done),
    deleteConversation: method<{ conversationId: string }, ImSdkAnswer<void>>(done),
    getConversationList: method<void, ImSdkAnswer<ImSdkConversation[]>>(answer(listOf(conversation))),
    getConversation: method<{ conversationId: string }, ImSdkAnswer<ImSdkConversation>>(answer(conversation)),
    getC2cHistory: method<ImSdkHistoryPage & { userId: string }, ImSdkAnswer<ImSdkMessage[]>>(messages),
    getHistory: method<
      { count: number; kind: 'cloudOlder' | 'localOlder'; userId: string | null; groupId: string | null },
      ImSdkAnswer<ImSdkMessage[]>
    >(messages),
    clearC2cHistory: method<{ userId: string }, ImSdkAnswer<void>>(done),

    joinGroup: method<{ groupId: string; message: string }, ImSdkAnswer<void>>(done),
    createGroup: method<{ groupType: string; groupId: string; groupName: string }, ImSdkAnswer<void>>(done),
    quitGroup: method<{ groupId: string }, ImSdkAnswer<void>>(done),
  },
  {
    connecting: nothing,
    connected: nothing,
    connectFailed: record<{ code: number; error: string }>({ code: number, error: text }),
    kickedOffline: nothing,
    userSigExpired: nothing,
    newMessage: message,
    newConversation: nothing,
    conversationChanged: nothing,
  },
);
