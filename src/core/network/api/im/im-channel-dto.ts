import { each, one, type RecordOf, record, strictInt, strictText, textOrNull } from '../../../json/record';

export const ImChannelDto = record({
  channelId: strictText,
  channelType: strictInt,
  /** Not 0 when the service has sent its automatic reply, which the app asks it for. */
  sendAutoReply: strictInt,
  personReplyTime: strictText,
});
export type ImChannelDto = RecordOf<typeof ImChannelDto>;

/** A conversation with customer service, and who is on the other side. */
export const ChannelVoDto = record({
  channelId: strictText,
  conversationId: strictText,
  provider: strictText,
  peerUserId: strictText,
  version: strictInt,
  uid: strictText,
  nickName: strictText,
  pic: strictText,
  /** 0 while nobody answers there. */
  shopStatus: strictInt,
  shopName: strictText,
  shopLogo: strictText,
  employeeName: strictText,
  imChannel: one(ImChannelDto),
  userIsOnline: strictInt,
  isWhiteUser: strictInt,
  isDestroy: strictInt,
});
export type ChannelVoDto = RecordOf<typeof ChannelVoDto>;

export const SyncMessageItemDto = record({
  messageId: textOrNull,
  clientMsgNo: strictText,
  messageSeq: strictInt,
  /** In seconds since the epoch. */
  timestamp: strictInt,
  fromUid: strictText,
  channelId: strictText,
  channelType: strictText,
  /** The message as the messaging cloud carried it. */
  payload: strictText,
  nickName: strictText,
  pic: strictText,
  sendUserType: strictInt,
  setting: strictInt,
});
export type SyncMessageItemDto = RecordOf<typeof SyncMessageItemDto>;

/** A stretch of a conversation. */
export const MessageSyncDto = record({
  messages: each(SyncMessageItemDto),
  employeeId: textOrNull,
  startMessageSeq: strictInt,
  endMessageSeq: strictInt,
  /** Not 0 when there is more beyond it. */
  more: strictInt,
});
export type MessageSyncDto = RecordOf<typeof MessageSyncDto>;
