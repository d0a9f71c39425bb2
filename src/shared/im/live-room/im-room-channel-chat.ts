import { type Cancel, clock } from '@/core/async/clock';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { ImChannelType } from '../im-channel-type';
import type { ImRawMessage } from '../im-message';
import type { ImService } from '../im-service';
import { type ImLiveRoomEnvelope, isVersionedEvent } from './im-live-room-envelope';
import { shouldDispatchDuringJoinPersist } from './im-live-room-message-envelope';
import { ImPublicChatAllowlist } from './im-public-chat-allowlist';
import type { ImRoomGiftMessageContent } from './im-room-content';
import type { ImRoomGiftMessage } from './im-room-gift-message';
import { type ImRoomMessageExtra, isStaff } from './im-room-message-extra';
import type { ImRoomTextMessage } from './im-room-text-message';
import { JoinWindow } from './join-window';

const REMEMBERED = 2000;
const EXTENSION_MS = 800;
const BATCH_QUIET_MS = 300;
/** The room's talk waits for what was said before, but not for long. */
const HISTORY_MS = 3000;

export interface ImRoomBinding {
  /** The room's group. */
  readonly channelId: string;
  /** The broadcast: what belongs to another one is dropped. */
  readonly liveRecordId: string;
  /** Under which this room listens to the messaging cloud. */
  readonly listenerKey: string;
  /** By which the room's envelopes may call it, besides its group's id. */
  readonly roomIds?: readonly string[];
  /** Gifts come by `onGift`. */
  readonly onEnvelope?: (envelope: Exclude<ImLiveRoomEnvelope, { type: 'gift' }>) => void;
  readonly onText?: (text: ImRoomTextMessage) => void;
  /** What was said before the viewer came, the oldest first. */
  readonly onHistoryBatch?: (texts: readonly ImRoomTextMessage[]) => void;
  readonly onGift?: (gift: ImRoomGiftMessage) => void;
}

/** What the room was bound with, and what it has heard since. */
interface Bound extends ImRoomBinding {
  readonly acceptedRoomIds: Set<string>;
  readonly since: number;
  readonly seen: Set<string>;
  /** Of each kind of event the newest version. */
  readonly versions: Map<string, number>;
  readonly window: JoinWindow;
  history: ImRoomTextMessage[];
  cancelFlush: Cancel;
}

/** One live room's share of what the messaging cloud tells: of this room, of this broadcast, each thing once. */
export class ImRoomChannelChat {
  private bound: Bound | null = null;

  constructor(private readonly im: ImService) {}

  get boundChannelId(): string | null {
    return this.bound?.channelId ?? null;
  }

  get boundLiveRecordId(): string | null {
    return this.bound?.liveRecordId ?? null;
  }

  /** Takes the place of an earlier binding, and begins with the window open. Without both ids it does nothing. */
  attach(binding: ImRoomBinding): void {
    const [channelId, liveRecordId] = [binding.channelId.trim(), binding.liveRecordId.trim()];
    if (!channelId || !liveRecordId)
      return Log.w('[ImRoomChannelChat] attach 忽略：channelId 或 liveRecordId 为空');
    this.detach();
    this.bound = {
      ...binding,
      channelId,
      liveRecordId,
      acceptedRoomIds: new Set([channelId]),
      since: clock.now(),
      seen: new Set(),
      versions: new Map(),
      window: new JoinWindow(),
      history: [],
      cancelFlush: () => {},
    };
    this.addAcceptedRoomIds(binding.roomIds ?? []);
    this.startJoinPersistSuppression();
    this.im.addOnMsgInsertedListener(binding.listenerKey, (message) => this.ingest(message));
    Log.i(`[ImRoomChannelChat] 已绑定 channelId=${channelId} liveRecordId=${liveRecordId}`);
  }

  detach(): void {
    if (!this.bound) return;
    this.im.removeOnMsgInsertedListener(this.bound.listenerKey);
    this.bound.cancelFlush();
    this.bound = null;
  }

  addAcceptedRoomIds(roomIds: readonly string[]): void {
    for (const roomId of roomIds) if (roomId.trim()) this.bound?.acceptedRoomIds.add(roomId.trim());
  }

  startJoinPersistSuppression(ms?: number): void {
    this.bound?.window.open(ms);
  }

  endJoinPersistSuppression(): void {
    this.bound?.window.close();
  }

  get isJoinPersistSuppressionActive(): boolean {
    return this.bound?.window.isOpen ?? false;
  }

  /**
   * Tells what the group still knows from before, as one batch, or nothing when it comes too late to stand above the talk.
   * Never fails; answers how many messages that were.
   */
  async replayJoinedRoomHistory(): Promise<number> {
    const { bound } = this;
    if (!bound) return 0;
    let count = 0;
    let isWaiting = true;
    const reading = this.im.getOrSyncHistoryMessages({
      channelId: bound.channelId,
      channelType: ImChannelType.group,
      startOrderSeq: 0,
      onMessages: (messages) => {
        if (!isWaiting || bound !== this.bound) return;
        count = messages.length;
        for (const message of messages.toSorted(byTime)) this.ingest(message, true);
        this.flushHistory(bound);
        bound.window.open(EXTENSION_MS);
      },
    });
    await withTimeOut(reading, HISTORY_MS).catch((error) =>
      Log.e(`[ImRoomChannelChat] 回放进房历史失败 channelId=${bound.channelId}`, error),
    );
    isWaiting = false;
    Log.i(`[ImRoomChannelChat] 回放进房历史 count=${count} channelId=${bound.channelId}`);
    return count;
  }

  /** One's own text isn't told to `onText`. */
  async sendTrimmedText(words: string, viewerMeta: ImRoomMessageExtra | null): Promise<void> {
    const text = words.trim();
    if (!text) throw new TypeError('sendTrimmedText：文本不能为空');
    if (!ImPublicChatAllowlist.allowsDecodedPublicChatText(text))
      throw new TypeError('sendTrimmedText：正文不在公屏文本白名单内');
    if (!this.bound) throw new Error('ImRoomChannelChat：未绑定频道');
    const { channelId, liveRecordId } = this.bound;
    Log.i(`[ImRoomChannelChat] sendTrimmedText: length=${text.length} channelId=${channelId}`);
    await this.im.sendLiveRoomTextWithViewerMeta({ channelId, liveRecordId, text, viewerMeta });
  }

  private ingest(message: ImRawMessage, isReplayed = false): void {
    const { bound } = this;
    if (!bound) return;
    const isOfChannel = message.channelId === bound.channelId && message.channelType === ImChannelType.group;
    // The service may tell a room's news to a single person, too: the envelope itself says of which room it is.
    if (!isOfChannel && !message.isFromService) return;
    if (!isReplayed && bound.window.isOpen) bound.window.open(EXTENSION_MS);
    const isOld = isReplayed || bound.window.isOpen;
    const decision = ImPublicChatAllowlist.classify(message);
    switch (decision.channel) {
      case 'text':
        if (isOfChannel) this.hearText(bound, decision.text, isOld);
        break;
      case 'gift':
        if (isOfChannel && !isOld) hearOldGift(bound, message, decision.content);
        break;
      case 'envelope':
        if (!isOld || isNews(bound, decision.envelope, isReplayed)) hearEnvelope(bound, decision.envelope);
        break;
      case 'none':
        Log.d(`[ImRoomChannelChat] 白名单拒绝入公屏 reason=${decision.reason}`);
    }
  }

  private hearText(bound: Bound, text: ImRoomTextMessage, isOld: boolean): void {
    const isOfBroadcast = text.liveRecordId
      ? text.liveRecordId === bound.liveRecordId
      : text.isFromService && isStaff(text.viewerMeta);
    if (!isOfBroadcast || !isFirst(bound, text.dedupeKey)) return;
    if (!isOld || !bound.onHistoryBatch) {
      this.flushHistory(bound);
      return bound.onText?.(text);
    }
    bound.history.push(text);
    bound.cancelFlush();
    bound.cancelFlush = clock.after(BATCH_QUIET_MS, () => this.flushHistory(bound));
  }

  private flushHistory(bound: Bound): void {
    bound.cancelFlush();
    const texts = bound.history;
    bound.history = [];
    if (texts.length > 0) bound.onHistoryBatch?.(texts);
  }
}

const byTime = (a: ImRawMessage, b: ImRawMessage) => a.timestamp - b.timestamp || a.orderSeq - b.orderSeq;

/** Remembers a key, the oldest no longer. */
function isFirst({ seen }: Bound, key: string): boolean {
  if (!key.trim()) return true;
  if (seen.has(key)) return false;
  seen.add(key);
  if (seen.size > REMEMBERED) seen.delete(seen.values().next().value as string);
  return true;
}

/**
 * Among what comes while the window is open: who has only just come, and what the room was told since the viewer is there,
 * gifts too. In a busy room the window stays open for seconds.
 */
function isNews({ since }: Bound, envelope: ImLiveRoomEnvelope, isReplayed: boolean): boolean {
  if (envelope.type === 'member_enter') return shouldDispatchDuringJoinPersist(envelope);
  return !isReplayed && envelope.sentAt > since;
}

function hearEnvelope(bound: Bound, envelope: ImLiveRoomEnvelope): void {
  const { roomId, type, dedupeKey } = envelope;
  if (!bound.acceptedRoomIds.has(roomId))
    return Log.d(`[ImRoomChannelChat] 忽略非当前房间 Envelope messageRoomId=${roomId}`);
  if (!isOfBroadcast(bound, envelope)) return Log.d(`[ImRoomChannelChat] 忽略非当前场次 ${type} 消息`);
  if (!isNewer(bound, envelope))
    return Log.d(`[ImRoomChannelChat] 忽略旧直播事件 roomId=${roomId} type=${type}`);
  if (!isFirst(bound, dedupeKey)) return Log.d(`[ImRoomChannelChat] 忽略重复直播 Envelope: ${dedupeKey}`);
  if (envelope.type === 'gift') bound.onGift?.(envelope.gift);
  else bound.onEnvelope?.(envelope);
}

/** Gifts and arrivals belong to one broadcast; a notice may. */
function isOfBroadcast({ liveRecordId }: Bound, envelope: ImLiveRoomEnvelope): boolean {
  if (envelope.type === 'gift' || envelope.type === 'member_enter')
    return envelope.liveRecordId === liveRecordId;
  return envelope.type !== 'system_notice' || (envelope.liveRecordId ?? liveRecordId) === liveRecordId;
}

/** An event without a version is as new as any. */
function isNewer({ versions }: Bound, envelope: ImLiveRoomEnvelope): boolean {
  if (!isVersionedEvent(envelope) || envelope.eventVersion === 0) return true;
  const key = [envelope.roomId, envelope.eventFamily, envelope.type].join('|');
  if ((versions.get(key) ?? 0) >= envelope.eventVersion) return false;
  versions.set(key, envelope.eventVersion);
  return true;
}

function hearOldGift(bound: Bound, message: ImRawMessage, content: ImRoomGiftMessageContent): void {
  const { clientMsgNo: dedupeKey, fromUid } = message;
  if (!content.giftId || !isFirst(bound, dedupeKey)) return;
  const { kind: _, ...gift } = content;
  bound.onGift?.({
    ...gift,
    dedupeKey,
    fromUid,
    senderLevel: null,
    senderClubLevel: null,
    senderBadgeThemeColor: null,
    senderBadgeUrl: null,
    giftIcon: null,
  });
}
