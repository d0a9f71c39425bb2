import { clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { type ImSdkConversation, type ImSdkMessage, imSdkChannel, imSdkCodes } from '@/host/channels/im-sdk';
import { ImC2cPeerId } from '../chat/im-c2c-peer-id';
import { ImPersonalSessionListAllowlist } from '../chat/im-personal-session-list-allowlist';
import { ImChannelType } from '../im-channel-type';
import type { ImRawMessage } from '../im-message';
import type { ImUiConversation } from '../im-ui-conversation';
import { isControlMessage, type MessageDoor, payloadOf, sequenceOf } from './message-door';
import type { SdkCalls } from './sdk-calls';

const PAGE = 20;
const PROTOCOL_MESSAGE = 'mv_protocol';
const ONE_TO_ONE = 1;
const CUSTOM = 2;

const conversationWith = (peer: string) => `c2c_${peer}`;

/** Conversations of two, and what was said in them and in rooms before. */
export class TencentImC2c {
  /** By peer: the message of each sequence, from which the page before it is asked for. */
  private readonly messageIds = new Map<string, Map<number, string>>();

  constructor(
    private readonly sdk: SdkCalls,
    private readonly door: MessageDoor,
  ) {}

  /** Before another account signs in. */
  forget(): void {
    this.messageIds.clear();
  }

  /** Fails when they can't be read, which is not the same as none. */
  async fetchC2cConversations(userId: string | null): Promise<readonly ImUiConversation[]> {
    const { code, desc, data } = await this.sdk.invoke(imSdkChannel, 'getConversationList');
    if (code !== 0) throw new Error(`[TencentImC2c] 会话列表读取失败 code=${code} desc=${desc}`);
    return (data ?? [])
      .filter(({ id, type, userId: peer, lastMessage }) => {
        if (type !== ONE_TO_ONE || !ImPersonalSessionListAllowlist.allowsConversationId(id)) return false;
        if (lastMessage) return !isControlMessage(lastMessage);
        return !userId || !ImC2cPeerId.samePersonalPeer(peer ?? '', userId);
      })
      .map(conversationOf);
  }

  async fetchC2cConversationByPeer(channelId: string): Promise<ImUiConversation | null> {
    const peer = ImC2cPeerId.toTencentPeer(channelId);
    if (!peer) return null;
    const conversationId = conversationWith(peer);
    try {
      const { code, desc, data } = await this.sdk.invoke(imSdkChannel, 'getConversation', {
        conversationId,
      });
      if (code !== 0) Log.i(`[TencentImC2c] 会话无结果 id=${conversationId} code=${code} desc=${desc}`);
      return data && !(data.lastMessage && isControlMessage(data.lastMessage)) ? conversationOf(data) : null;
    } catch (error) {
      Log.e(`[TencentImC2c] 会话读取失败 id=${conversationId}`, error);
      return null;
    }
  }

  /**
   * The page before a message, the newest one first; without a sequence, or with one that no page had, the newest. Fails
   * when it can't be read, which is not the same as the end.
   */
  async fetchC2cHistory(orderSeq: number, channelId: string): Promise<readonly ImRawMessage[]> {
    const userId = ImC2cPeerId.toTencentPeer(channelId);
    if (!userId) return [];
    const lastMessageId = orderSeq > 0 ? (this.messageIds.get(userId)?.get(orderSeq) ?? null) : null;
    if (orderSeq > 0 && !lastMessageId)
      Log.w(`[TencentImC2c] 翻页缺少 msgID orderSeq=${orderSeq} peer=${userId}，回落最新页`);
    const answer = await this.sdk.invoke(imSdkChannel, 'getC2cHistory', {
      userId,
      count: PAGE,
      lastMessageId,
    });
    if (answer.code === imSdkCodes.unknownUser)
      Log.w(`[TencentImC2c] 历史读取失败 peer=${userId}（对端未导入腾讯账号体系）`);
    else if (answer.code !== 0)
      throw new Error(`[TencentImC2c] 历史读取失败 code=${answer.code} desc=${answer.desc}`);
    return this.remember(userId, answer.data);
  }

  /** What the device has kept, until the cloud answers. */
  async fetchC2cLocalHistory(channelId: string): Promise<readonly ImRawMessage[]> {
    const userId = ImC2cPeerId.toTencentPeer(channelId);
    if (!userId) return [];
    const page = { count: PAGE, kind: 'localOlder', userId, groupId: null } as const;
    const { code, desc, data } = await this.sdk.invoke(imSdkChannel, 'getHistory', page);
    if (code !== 0) Log.w(`[TencentImC2c] 本地历史读取失败 code=${code} desc=${desc} peer=${userId}`);
    return this.remember(userId, data);
  }

  /** From the cloud, or else what the device has kept. A room may keep nothing of what was said before. */
  async fetchGroupHistory(groupId: string): Promise<readonly ImRawMessage[]> {
    for (const kind of ['cloudOlder', 'localOlder'] as const) {
      const page = { count: PAGE, kind, userId: null, groupId: groupId.trim() };
      const { code, desc, data } = await this.sdk.invoke(imSdkChannel, 'getHistory', page);
      if (code !== 0) Log.w(`[TencentImC2c] 群历史读取失败 source=${kind} code=${code} desc=${desc}`);
      const found = this.door.admitAll(data ?? []);
      if (found.length > 0) return found;
    }
    return [];
  }

  /** Answers the message as the other side gets it. Another sign-in between the two steps stops it. */
  async sendPayload(
    payload: string,
    receiver: string,
    userId: string,
    canSend: () => boolean,
  ): Promise<ImRawMessage> {
    const [peer, data] = [ImC2cPeerId.toTencentPeer(receiver), payload.trim()];
    if (!peer || !data) throw new TypeError('C2C 发送：receiver / payload 不能为空');
    const custom = { data, description: PROTOCOL_MESSAGE, extension: 'json' };
    const created = await this.sdk.invoke(imSdkChannel, 'createCustomMessage', custom);
    const id = created.data?.id;
    if (created.code !== 0 || !id)
      throw new Error(`创建腾讯 IM 消息失败 code=${created.code} desc=${created.desc}`);
    if (!canSend()) throw new Error('腾讯 IM C2C 发送失败：登录已失效');
    const sent = await this.sdk.invoke(imSdkChannel, 'sendMessage', { id, receiver: peer, groupId: '' });
    if (sent.code !== 0) throw new Error(`腾讯 IM C2C 发送失败 code=${sent.code} desc=${sent.desc}`);
    if (!sent.data) return this.door.read(unconfirmed(id, userId, peer, data));
    return this.remember(peer, [sent.data])[0] ?? this.door.read(sent.data);
  }

  private remember(peer: string, messages: readonly ImSdkMessage[] | null): readonly ImRawMessage[] {
    const admitted = this.door.admitAll(messages ?? []);
    const ids = this.messageIds.get(peer) ?? new Map<number, string>();
    this.messageIds.set(peer, ids);
    for (const { orderSeq, messageId } of admitted)
      if (orderSeq > 0 && messageId) ids.set(orderSeq, messageId);
    return admitted;
  }
}

/** A message that was sent and isn't described by the cloud. */
const unconfirmed = (id: string, sender: string, userId: string, data: string): ImSdkMessage => ({
  id,
  timestamp: Math.floor(clock.now() / 1000),
  sender,
  nickName: null,
  faceUrl: null,
  groupId: null,
  userId,
  status: 0,
  elementType: CUSTOM,
  text: null,
  data,
  description: PROTOCOL_MESSAGE,
  sequence: '',
  isSelf: true,
});

const conversationOf = (found: ImSdkConversation): ImUiConversation => ({
  channelId: ImC2cPeerId.toBusinessPersonalChannelId(found.userId ?? ''),
  channelType: ImChannelType.personal,
  unreadCount: found.unreadCount,
  lastMsgTimestamp: found.lastMessage?.timestamp ?? 0,
  lastMsgSeq: found.lastMessage ? sequenceOf(found.lastMessage) : 0,
  muted: found.receiveOption !== 0,
  lastMessageContent: found.lastMessage ? payloadOf(found.lastMessage) : '',
  lastMessageText: found.lastMessage?.text?.trim() ?? '',
});
