/*
 * Reads the user's chats from two services and joins them into sessions. The messaging service
 * lists the conversations with their last message, the chat service says who the other is and how
 * the two stand to each other. Both may name a conversation differently, so names go through
 * `channelOf` before they are compared or handed on. What the device itself knows isn't added
 * here.
 */
import { shortened } from '@/core/format/truncate';
import { Log } from '@/core/log/log';
import {
  type ImPrivateApi,
  type ImPrivateUserRelationOverviewBatchItemDto,
  imPrivateApiProvider,
} from '@/core/network/api/im/im-private-api';
import {
  type ImPrivateConversationBootstrapDto,
  type WuKongImApi,
  wuKongImApiProvider,
} from '@/core/network/api/im/wu-kong-im-api';
import { provide } from '@/core/state/provider';
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { IMAGE_SUMMARY, ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import { peerUserIdOf } from '@/shared/private-chat/private-chat-session-profile';
import { type PrivateChatSession, type Relation, sessionOf } from '../domain/private-chat-session';

const LONGEST_SUMMARY = 40;

/** The service may put its environment before a conversation's name. Everywhere else it has the cloud's: `0_10086`. */
const channelOf = ImC2cPeerId.toBusinessPersonalChannelId;

/** What the service knows of the user's chats. */
export class PrivateChatRepository {
  constructor(
    private readonly chats: ImPrivateApi,
    private readonly messaging: WuKongImApi,
  ) {}

  /** The conversation's name at the messaging cloud. */
  async createChannel(targetUserId: string): Promise<string> {
    const channelId = (await this.chats.createChannel({ targetUserId }))?.channelId.trim();
    // Covers a missing answer as well as a blank name, so a caller never gets an empty channel.
    if (!channelId) throw new Error('创建私聊频道失败：空响应');
    return channelOf(channelId);
  }

  async relations(channelIds: readonly string[]): Promise<readonly Relation[]> {
    if (channelIds.length === 0) return [];
    return (await this.chats.batchUserRelationOverview({ channelIds })).map(relationOf);
  }

  /** All conversations as the service lists them; `uid` is the user's own id at the messaging cloud. */
  async fetchSessions(uid: string): Promise<readonly PrivateChatSession[]> {
    // Entries with a blank name are dropped, and the others go on with the trimmed one.
    const found = (await this.messaging.fetchPrivateConversationBootstrap()).flatMap((one) => {
      const channelId = one.channelId.trim();
      return channelId ? [{ ...one, channelId }] : [];
    });
    // Without relations the list still comes, only with empty names and pictures and the ids
    // worked out from the channels.
    const relations = await this.relations(found.map(({ channelId }) => channelId)).catch((error) => {
      Log.w('[PrivateChatRepository] 会话关系读取失败', error);
      return [];
    });
    const byChannel = new Map(relations.map((relation) => [relation.channelId, relation]));
    return found.map((one) => {
      const { unread, timestamp } = one;
      // The keys of the map were normalised in `relationOf`; looking up the raw name would miss
      // those with a prefix.
      const relation = byChannel.get(channelOf(one.channelId));
      // `||` and not `??`, because an unknown id arrives here as an empty string and has to fall
      // through to the channel's name.
      const targetUserId = relation?.targetUserId || peerUserIdOf(one.channelId, uid);
      // The time is multiplied by 1000, so 5 becomes 5000, and 0 becomes null for a chat without a
      // message. `muted` is only a default: `sessionOf` prefers the relation's.
      const conversation = {
        channelId: channelOf(targetUserId),
        unreadCount: unread,
        latestSummary: summaryOf(one),
        latestTime: timestamp > 0 ? timestamp * 1000 : null,
        muted: false,
      };
      // The id is set once more since `sessionOf`, lacking a relation, works it out without `uid`.
      return { ...sessionOf(conversation, relation, undefined), targetUserId };
    });
  }
}

/**
 * A `targetUserId` of `0` becomes empty, so that the fallbacks here and in `sessionOf` pass over
 * it.
 */
function relationOf(item: ImPrivateUserRelationOverviewBatchItemDto): Relation {
  const { channelId, targetUserId, nickName, avatarUrl, remark, muted, blockedByMe, blockedMe, status } =
    item;
  return {
    channelId: channelOf(channelId),
    targetUserId: targetUserId === '0' ? '' : targetUserId,
    nickName,
    avatarUrl,
    remark,
    muted,
    blockedByMe,
    blockedMe,
    accountStatus: status,
  };
}

/** The payload comes as it is, or as the Base64 of it. */
function summaryOf({ recents: [newest] }: ImPrivateConversationBootstrapDto): string {
  const payload = newest?.payload;
  // The decoded form is tried first, and the first summary that isn't empty wins. A payload that
  // isn't a string skips the decoding.
  const candidates = [typeof payload === 'string' ? fromBase64(payload) : null, payload];
  const summary =
    candidates.map((one) => ImMessageProtocolCodec.sessionListSummary(one ?? '')).find(Boolean) ?? '';
  // The image summary is passed on whole, whatever its length; other text is shortened.
  return summary === IMAGE_SUMMARY ? summary : shortened(summary, LONGEST_SUMMARY);
}

function fromBase64(text: string): string | null {
  try {
    // `atob` gives one character for each byte, so the bytes have to be decoded again as UTF-8 or
    // Chinese text would be garbled.
    const bytes = Uint8Array.from(atob(text.trim()), (character) => character.charCodeAt(0));
    // `fatal` makes wrong bytes throw. Plain text such as `abcd` is valid Base64 too, but its
    // bytes 69 B7 1D aren't UTF-8, so it gives null and is read as it stands.
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return null;
  }
}

export const privateChatRepositoryProvider = provide(
  'privateChatRepositoryProvider',
  (ref) => new PrivateChatRepository(ref.handle(imPrivateApiProvider), ref.handle(wuKongImApiProvider)),
  { keep: 'app' },
);
