import { each, flag, from, id, int, type RecordOf, record, text } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, post } from '../endpoint';

/** How the user and one other stand to each other. */
export const ImPrivateUserRelationOverviewDto = record({
  followedBy: flag,
  blockedByMe: flag,
  following: flag,
  mutualFollowing: flag,
  remark: text,
  blockedMe: flag,
  muted: flag,
});
export type ImPrivateUserRelationOverviewDto = RecordOf<typeof ImPrivateUserRelationOverviewDto>;

/** The same for many conversations at once, with who the other is. */
export const ImPrivateUserRelationOverviewBatchItemDto = record({
  avatarUrl: text,
  level: int,
  nickName: text,
  sex: text,
  failureReason: text,
  targetUserId: id,
  remark: text,
  /** The service misspells it. */
  levelUrl: from(['leverlUrl', 'levelUrl'], text),
  prettyNo: text,
  anchorLevel: int,
  channelId: text,
  /** Of the other's account; 3 for one that is gone. */
  status: int,
  muted: flag,
  blockedByMe: flag,
  blockedMe: flag,
});
export type ImPrivateUserRelationOverviewBatchItemDto = RecordOf<
  typeof ImPrivateUserRelationOverviewBatchItemDto
>;

export const ImPrivateMessageSendCheckResultDto = record({ allowed: flag, failureReason: text });
export type ImPrivateMessageSendCheckResultDto = RecordOf<typeof ImPrivateMessageSendCheckResultDto>;

export const ImPrivateChannelCreateResultDto = record({
  channelType: int,
  targetUserId: id,
  channelId: text,
});
export type ImPrivateChannelCreateResultDto = RecordOf<typeof ImPrivateChannelCreateResultDto>;

const INTEGER = /^[+-]?\d+$/;

/** The messaging cloud's name for a user ends in the number that the service knows them by. */
function toBackendUserId(userId: string): string {
  const parts = userId.trim().split('_');
  const number = parts.at(-1)?.trim() ?? '';
  if (!INTEGER.test(number)) throw new Error(`非法 targetUserId: ${userId}`);
  return number;
}

const withSomebody = {
  body: ({ targetUserId }: { targetUserId: string }) => ({ targetUserId: toBackendUserId(targetUserId) }),
  digits: ['targetUserId'],
};

/** Chats of two people. */
const rows = {
  /** Whether the user may write to the other now. */
  checkMessageSend: post('/p/im/private/message/check', {
    ...withSomebody,
    read: ImPrivateMessageSendCheckResultDto.fromJson,
  }),
  fetchUserRelationOverview: post('/p/im/private/user-relation/overview', {
    ...withSomebody,
    read: ImPrivateUserRelationOverviewDto.fromJson,
  }),
  batchUserRelationOverview: post('/p/im/private/user-relation/overview/batch', {
    body: ({ channelIds }: { channelIds: readonly string[] }) => ({ channelIds }),
    read: each(ImPrivateUserRelationOverviewBatchItemDto),
    empty: () => [],
  }),
  createChannel: post('/p/im/private/channel/create', {
    ...withSomebody,
    read: ImPrivateChannelCreateResultDto.fromJson,
  }),
  clearConversation: post('/p/im/private/conversation/clear', withSomebody),
};

export type ImPrivateApi = ApiOf<typeof rows>;

export const imPrivateApiProvider = provide('imPrivateApiProvider', (ref): ImPrivateApi => apiOf(ref, rows), {
  keep: 'app',
});
