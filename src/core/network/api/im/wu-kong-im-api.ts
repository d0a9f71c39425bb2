/*
 * Logs the user in to messaging, alone, as a viewer or as an anchor, and fetches conversations,
 * messages and the customer service channel. Each row pairs a path with the way its request is
 * built and its answer read, and apiOf turns the rows into methods. The provider passes these on
 * as they are, except for getShopChannelInfo, which it wraps so that a failure comes back as null.
 */
import { each, from, int, type RecordOf, record, text } from '../../../json/record';
import { Log } from '../../../log/log';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { ChannelVoDto, MessageSyncDto } from './im-channel-dto';
import { ImLoginDto } from './im-login-dto';

/**
 * The payload is handed on exactly as it came, so whoever uses it must check its shape first.
 */
export const ImPrivateConversationRecentDto = record({ timestamp: int, payload: (value) => value });
export type ImPrivateConversationRecentDto = RecordOf<typeof ImPrivateConversationRecentDto>;

/** One of the user's conversations, for a device that has none yet. */
export const ImPrivateConversationBootstrapDto = record({
  channelId: from(['channelId', 'channel_id'], text),
  channelType: from(['channelType', 'channel_type'], int),
  unread: int,
  timestamp: int,
  lastMsgSeq: from(['lastMsgSeq', 'last_msg_seq'], int),
  lastClientMsgNo: from(['lastClientMsgNo', 'last_client_msg_no'], text),
  /** The newest first. */
  recents: each(ImPrivateConversationRecentDto),
});
export type ImPrivateConversationBootstrapDto = RecordOf<typeof ImPrivateConversationBootstrapDto>;

interface InRecord {
  readonly roomId: string;
  readonly liveRecordId: string;
}

interface SyncAsked {
  readonly channelId: string;
  readonly channelType: number;
  readonly startMessageSeq: number;
  readonly pullMode: number;
  readonly limit: number;
}

/**
 * Shared by the three logins: an answer without data is read like {}, so callers get a login with
 * blank fields and no runtimeSnapshot, not null.
 */
const login = { read: ImLoginDto.fromJson, empty: () => ImLoginDto.fromJson({}) };
const channel = { read: ChannelVoDto.fromJson, empty: () => ChannelVoDto.fromJson({}) };

const rows = {
  registerOrLogin: post('/p/wuKongIm/registerOrLogin', login),
  /** As a viewer of a room. */
  registerOrLoginToIm: post('/p/live/liveUser/registerOrLogin', {
    ...login,
    // Replaces nothing from login, which brings only read and empty. The key anonUserid is spelled
    // this way in the request too.
    body: ({ anonUserid, roomId, liveRecordId }: InRecord & { anonUserid: string | null }) => ({
      anonUserid,
      roomId,
      liveRecordId,
      deviceFlag: 0,
    }),
  }),
  registerOrLoginAnchorToIm: post('/p/live/liveRoom/anchor/registerOrLogin', {
    ...login,
    body: ({ roomId, liveRecordId }: InRecord) => ({ roomId, liveRecordId }),
  }),
  /** Tells a room that somebody of the user's level has come. */
  sendLevelEntryNotice: post('/p/live/liveUser/sendLevelEntryNotice', {
    query: ({ roomId, liveRecordId }: InRecord) => ({ roomId, liveRecordId }),
  }),

  fetchPrivateConversationBootstrap: get('/p/wuKongIm/private/conversation/bootstrap', {
    read: each(ImPrivateConversationBootstrapDto),
    empty: () => [],
  }),
  /** Everything up to this message has been read. */
  setUnread: post('/p/wuKongIm/conversations/setUnread', {
    // Only the channel's key changes to snake case here; maxSeq keeps its spelling.
    body: ({ channelId, maxSeq }: { channelId: string; maxSeq: number }) => ({
      channel_id: channelId,
      maxSeq,
    }),
  }),
  messageSync: post('/p/wuKongIm/channel/messageSync', {
    // Each field is renamed by hand to the snake case of the request, so a field added to
    // SyncAsked isn't sent until it is added here as well.
    body: (ask: SyncAsked) => ({
      channel_id: ask.channelId,
      channel_type: ask.channelType,
      start_message_seq: ask.startMessageSeq,
      pull_mode: ask.pullMode,
      limit: ask.limit,
    }),
    read: MessageSyncDto.fromJson,
    empty: () => MessageSyncDto.fromJson({}),
  }),

  /** Customer service: the user's channel is made, found again, and given to somebody who is there. */
  createChannel: post('/p/wuKongIm/createChannel', channel),
  updateChannel: post('/p/wuKongIm/updateChannel', {
    ...channel,
    body: ({ channelId }: { channelId: string }) => ({ channelId }),
  }),
  getShopChannelInfo: post('/p/wuKongIm/getShopChannelInfo', { read: ChannelVoDto.fromJson }),
  sendAutoReply: post('/p/wuKongIm/sendAutoReply', {
    query: ({ channelId }: { channelId: string }) => ({ channelId }),
  }),
};

export type WuKongImApi = ApiOf<typeof rows>;

export const wuKongImApiProvider = provide(
  'wuKongImApiProvider',
  (ref): WuKongImApi => {
    // The wrapper below calls this unwrapped api; going through the returned object instead would
    // make it call itself without end.
    const api = apiOf(ref, rows);
    return {
      ...api,
      /** Whoever asks goes on to make a channel when there is none, and does the same when this fails. */
      getShopChannelInfo: async () => {
        try {
          // The await has to stay inside the try: returning the bare promise would let a rejection
          // slip past the catch.
          const found = await api.getShopChannelInfo();
          Log.i(`getShopChannelInfo: ${found?.channelId ?? null}`);
          return found;
        } catch (error) {
          // The log is the one place where a failure still differs from a channel that doesn't
          // exist, since both reach the caller as null.
          Log.e('getShopChannelInfo', error);
          return null;
        }
      },
    };
  },
  { keep: 'app' },
);
