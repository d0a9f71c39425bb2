/**
 * The timeline of one conversation, whoever it is with: what was said, what comes in and what the user sends, each
 * message once, and on both sides in the same order.
 *
 * - The user's own messages go out with the id that they have here, so their copies from the messaging cloud are known
 *   again, however often and by whatever way they come.
 * - An outgoing message ends as sent or as failed. One that has arrived after all hasn't failed, and isn't sent again.
 */
import { clock } from '@/core/async/clock';
import { Deadline } from '@/core/async/deadline';
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import type { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import type { ImRawMessage } from '@/shared/im/im-message';
import { ChatHistory, type HistoryIm, isNumbered } from './chat-history';
import { MessageList } from './message-list';
import { ReadMark } from './read-mark';
import { ChatSendStatus, isUnderWay, type TimelineMessage } from './timeline-message';

export interface ChatTimelineSettings<C> {
  readonly im: HistoryIm;
  /** What a message says; null for one that belongs into no conversation of this kind. */
  readonly read: (message: ImRawMessage) => C | null;
  /** Whether the user wants to hear the other side. */
  readonly hearsOther: () => boolean;
  /** The user has everything up to this message on the screen. Never fails. */
  readonly markRead: (seq: number) => Promise<void>;
  /** A message of which nothing is heard by then is looked for in the history. If it isn't there it has failed. */
  readonly sendTimeOutMs: number;
  readonly changed: () => void;
}

/** So long a message that is sent again waits for each page of the history that may tell whether it has arrived … */
const CHECK_MS = 2000;
/** … and for all of them. */
const LOOK_BACK_MS = 10_000;
/** The phone's clock and the cloud's may be so far apart. */
const CLOCKS_MS = 60_000;

export class ChatTimeline<C extends object> {
  private history: ChatHistory | null = null;
  private list = new MessageList<TimelineMessage<C>>();
  private readMark: ReadMark | null = null;
  private isSeen = true;
  private lastId = 0;

  constructor(private readonly settings: ChatTimelineSettings<C>) {}

  /** The newest first. */
  get messages(): readonly TimelineMessage<C>[] {
    return this.list.all;
  }

  /** Whether there may be older ones. */
  get hasMore(): boolean {
    return this.history?.hasOlder ?? true;
  }

  find(id: string): TimelineMessage<C> | undefined {
    return this.list.find(id);
  }

  /** Shows a conversation. One that is shown already stays as it is. */
  open(scope: ImConversationScope): void {
    if (this.history?.scope.sameAs(scope)) return;
    this.close();
    const readMark = new ReadMark(this.settings.markRead);
    readMark.look(this.isSeen);
    this.readMark = readMark;
    this.history = new ChatHistory(scope, this.settings.im, {
      found: (messages) => {
        this.take(messages, scope.uid);
        readMark.moveTo(Math.max(0, ...messages.map(({ messageSeq }) => messageSeq)));
      },
      heard: (message) => {
        const isOwn = message.fromUid === scope.uid;
        if (!isOwn && !this.settings.hearsOther()) return;
        this.take([message], scope.uid);
        if (!isOwn && isNumbered(message)) readMark.moveTo(message.messageSeq);
      },
      lost: (seq) =>
        this.remove(this.messages.filter((one) => one.seq > 0 && one.seq <= seq).map(({ id }) => id)),
    });
    this.settings.changed();
  }

  /** Nothing that is still under way for the conversation changes anything any more. */
  close(): void {
    this.history?.end();
    this.history = null;
    this.list = new MessageList();
  }

  /** Whether the user has the messages before them. Nothing counts as read until they have. */
  look(isSeen: boolean): void {
    this.isSeen = isSeen;
    this.readMark?.look(isSeen);
  }

  /** From now on messages may be missed, which `readNewest` finds. */
  connectionLost(): void {
    this.history?.connectionLost();
    this.readMark?.doubt();
  }

  /** Also finds what was missed. Fails when the messaging cloud can't be reached. */
  async readNewest(): Promise<void> {
    await this.history?.readNewest();
    this.settings.changed();
  }

  /** The page before the oldest message. */
  async readOlder(): Promise<void> {
    await this.history?.readOlder();
    this.settings.changed();
  }

  // ── sending ───────────────────────────────────────────────────────────────────────────────────────────────────────

  /** A message of the user's own, as the newest. It goes out with `transmit`. */
  add(content: C): TimelineMessage<C> {
    // Another device of the user's may write at the same moment.
    this.lastId = Math.max(this.lastId + 1, clock.now() * 1000 + Math.floor(Math.random() * 1000));
    const message: TimelineMessage<C> = {
      ...content,
      id: `local_${this.lastId}`,
      cloudId: null,
      seq: 0,
      isMe: true,
      timestamp: this.newestTime(),
      sendStatus: ChatSendStatus.sending,
    };
    this.put([message]);
    return message;
  }

  /** Answers whether it went out in time. Whatever comes later still counts. */
  async transmit(id: string, send: () => Promise<void>): Promise<boolean> {
    const writtenAt = this.find(id)?.timestamp ?? 0;
    const { history } = this;
    const before = history?.completeTo ?? 0;
    const sending = send().then(() => this.setStatus(id, ChatSendStatus.sent));
    try {
      await withTimeOut(sending, this.settings.sendTimeOutMs);
      return true;
    } catch (error) {
      if (error instanceof TimeOutError) {
        history?.missedSince(before);
        if (await this.hasArrived(id, writtenAt)) return true;
      }
      Log.e(`[ChatTimeline] 消息发送失败 id=${id}`, error);
      this.fail(id);
      return false;
    }
  }

  /** Nobody has said so; the history tells. */
  private async hasArrived(id: string, writtenAt: number): Promise<boolean> {
    await this.lookFor(id, writtenAt).catch((error) => Log.w(`[ChatTimeline] 未能核对历史 id=${id}`, error));
    return this.find(id)?.sendStatus === ChatSendStatus.sent;
  }

  /** Makes a failed message the newest again. Answers whether it has to be sent, or has arrived after all. */
  async beginRetry(id: string): Promise<boolean> {
    const writtenAt = this.find(id)?.timestamp ?? 0;
    const timestamp = this.newestTime();
    this.change(id, (message) => ({ ...message, timestamp, sendStatus: ChatSendStatus.checking }));
    if (await this.hasArrived(id, writtenAt)) return false;
    if (!this.find(id)) return false;
    this.setStatus(id, ChatSendStatus.sending);
    return true;
  }

  /** Reads as far back as it may stand, if there is time. */
  private async lookFor(id: string, writtenAt: number): Promise<void> {
    const end = Deadline.in(LOOK_BACK_MS);
    await withTimeOut(this.readNewest(), CHECK_MS);
    const mayStandFurtherBack = () => {
      const oldest = this.messages.findLast(({ cloudId }) => cloudId)?.timestamp ?? 0;
      return this.hasMore && !this.find(id)?.cloudId && oldest > writtenAt - CLOCKS_MS;
    };
    while (mayStandFurtherBack() && !end.isOver) await withTimeOut(this.readOlder(), CHECK_MS);
  }

  /** Without waiting for its time to run out. It may still go out. */
  fail(id: string): void {
    if (this.find(id)?.sendStatus !== ChatSendStatus.sent) this.setStatus(id, ChatSendStatus.failed);
  }

  failAll(): void {
    for (const { id } of this.messages.filter(isUnderWay)) this.fail(id);
  }

  // ── changing ──────────────────────────────────────────────────────────────────────────────────────────────────────

  put(messages: readonly TimelineMessage<C>[]): void {
    this.publish(() => this.list.put(messages));
  }

  /** One that isn't there stays away. */
  change(id: string, change: (message: TimelineMessage<C>) => TimelineMessage<C>): void {
    const message = this.find(id);
    if (message) this.put([change(message)]);
  }

  remove(ids: readonly string[]): void {
    this.publish(() => this.list.remove(ids));
  }

  private take(messages: readonly ImRawMessage[], uid: string): void {
    this.put(
      messages.flatMap((message) => {
        const content = message.isDeleted ? null : this.settings.read(message);
        const isMe = message.fromUid === uid;
        const id = idOf(message, isMe);
        // What only this device knows of it stays.
        const known = this.find(id);
        const said = {
          id,
          cloudId: message.messageId,
          seq: message.messageSeq,
          isMe,
          timestamp: message.timestamp * 1000,
          sendStatus: ChatSendStatus.sent,
        };
        return content
          ? [{ ...known, ...content, ...said }, ...this.writtenAfter(known, said.timestamp)]
          : [];
      }),
    );
  }

  /**
   * The cloud's time of a message is that of its arrival. What the user has written after it, and the cloud doesn't have
   * yet, goes with it, or it would stand before.
   */
  private writtenAfter(
    arrived: TimelineMessage<C> | undefined,
    timestamp: number,
  ): readonly TimelineMessage<C>[] {
    if (!arrived || arrived.cloudId) return [];
    return this.messages
      .slice(0, this.messages.indexOf(arrived))
      .filter((message) => !message.cloudId && message.timestamp < timestamp)
      .map((message) => ({ ...message, timestamp }));
  }

  private setStatus(id: string, sendStatus: number): void {
    this.change(id, (message) => ({ ...message, sendStatus }));
  }

  /** A phone's clock may be behind the cloud's. */
  private newestTime(): number {
    return Math.max(clock.now(), (this.messages[0]?.timestamp ?? 0) + 1);
  }

  private publish(change: () => void): void {
    const before = this.messages;
    change();
    if (this.messages !== before) this.settings.changed();
  }
}

/** Whoever sent it has named it; a name of the other side's can't hit a message of the user's own. */
function idOf({ messageId, payload, fromUid }: ImRawMessage, isMe: boolean): string {
  const reference = ImMessageProtocolCodec.clientReferenceFromRaw(
    ImMessageProtocolCodec.unwrapSdkContentEnvelope(payload),
  );
  if (!reference) return messageId;
  return isMe ? reference : `${fromUid}:${reference}`;
}
