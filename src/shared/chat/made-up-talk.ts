/**
 * For tests: what people say to each other over a messaging cloud that lives in memory. Each has a line to it, which may
 * be cut, and which may lose the answer to what has arrived.
 */
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import type { ImConnectionStatus } from '@/shared/im/im-connection-status';
import type { ImRawMessage } from '@/shared/im/im-message';
import type { ImHistoryRequest, ImService } from '@/shared/im/im-service';
import type { ImUiConversation } from '@/shared/im/im-ui-conversation';

/**
 * The most messages that one request for history gets from the cloud.
 */
const PAGE = 20;
/**
 * Where the cloud's clock starts. It moves on by a second with every tenth message: the first nine
 * bear this very time, the tenth to the nineteenth one second more. Equal timestamps are therefore
 * common, and only the sequence tells the order.
 */
const BORN = 1_700_000_000;

/**
 * The cloud keeps the receiver; which channel a message belongs to depends on the phone that
 * looks, and is added in `seen`.
 */
interface Said extends ImRawMessage {
  readonly to: string;
}

export const textOf = (text: string, clientRef: string | null = null): string =>
  ImMessageProtocolCodec.encode(
    { kind: 'text', text, format: 'plain', fallback: null, scene: 'private' },
    clientRef,
  );

export class MadeUpTalk {
  readonly said: Said[] = [];
  /** The cloud's clock, in seconds. It isn't the phone's. */
  now = () => BORN + Math.floor((this.said.length + 1) / 10);
  /**
   * One line for each uid, made when first asked for.
   */
  private readonly lines = new Map<string, TalkLine>();

  /**
   * Asking again gives the same line, with its listeners and whatever it has deleted or read.
   */
  lineOf(uid: string): TalkLine {
    const line = this.lines.get(uid) ?? new TalkLine(this, uid);
    this.lines.set(uid, line);
    return line;
  }

  /**
   * Sequence numbers start at 1 and have no gaps, so the newest one equals the length of `said`.
   * `updateConversationRedDot` relies on that.
   */
  say(fromUid: string, to: string, payload: string): void {
    const messageSeq = this.said.length + 1;
    const message = {
      messageId: `m${messageSeq}`,
      messageSeq,
      orderSeq: messageSeq,
      timestamp: this.now(),
      fromUid,
      to,
      contentType: 1,
      channelType: 1,
      payload,
      isDeleted: false,
      isFromService: false,
    } as Said;
    // Stored before anybody hears of it, because the lines work out their conversations from
    // `said`.
    this.said.push(message);
    // Somebody without a line yet is passed over, but finds the message in the history later.
    for (const uid of [fromUid, to]) this.lines.get(uid)?.hear(message);
  }
}

type Used =
  | 'getOrSyncHistoryMessages'
  | 'addOnMsgInsertedListener'
  | 'removeOnMsgInsertedListener'
  | 'addConnectionStatusListener'
  | 'removeConnectionStatusListener'
  | 'addOnConversationListRefreshListener'
  | 'removeOnConversationListRefreshListener'
  | 'sendTextPayload'
  | 'getConversation'
  | 'getAllConversations'
  | 'updateConversationRedDot'
  | 'deleteConversation'
  | 'clearChannelMessages'
  | 'deleteMessageByClientMsgNo';

/** One phone's way to the cloud. */
export class TalkLine implements Pick<ImService, Used> {
  /** What the phone has kept from before. */
  kept: readonly ImRawMessage[] = [];
  /** What is sent arrives, and nobody says so. */
  losesAnswers = false;
  private cut = false;
  /**
   * Ids of messages deleted on this phone. The cloud keeps them, and the other side still sees
   * them.
   */
  private readonly gone = new Set<string>();
  /**
   * For each channel, the sequence number up to which this phone has read.
   */
  private readonly readTo = new Map<string, number>();
  /**
   * Listeners go by their key here and in the next two maps: adding one under the same key
   * replaces the former.
   */
  private readonly inserted = new Map<string, (message: ImRawMessage) => void>();
  private readonly connection = new Map<string, (status: ImConnectionStatus, code: number | null) => void>();
  private readonly refreshed = new Map<string, (conversations: readonly ImUiConversation[]) => void>();

  constructor(
    private readonly talk: MadeUpTalk,
    readonly uid: string,
  ) {}

  get isCut(): boolean {
    return this.cut;
  }

  set isCut(isCut: boolean) {
    this.cut = isCut;
    // Walks over a copy, so a listener may add or remove listeners while it is told. What was
    // missed during a cut isn't delivered now; it has to be fetched as history.
    for (const tell of [...this.connection.values()]) tell(isCut ? 'failed' : 'connected', null);
  }

  /** As this phone sees it: the other side names the conversation. */
  private seen(message: Said): ImRawMessage {
    const other = message.fromUid === this.uid ? message.to : message.fromUid;
    return { ...message, channelId: ImC2cPeerId.toBusinessPersonalChannelId(other) };
  }

  /**
   * Oldest first, as it was said, without what this phone has deleted.
   */
  private with(channelId: string): readonly ImRawMessage[] {
    return this.talk.said
      .filter(({ fromUid, to, messageId }) => [fromUid, to].includes(this.uid) && !this.gone.has(messageId))
      .map((message) => this.seen(message))
      .filter((message) => message.channelId === channelId);
  }

  hear(message: Said): void {
    // With lost answers only the phone's own messages go unheard; those of the other side still
    // arrive.
    if (this.cut || (this.losesAnswers && message.fromUid === this.uid)) return;
    for (const hear of [...this.inserted.values()]) hear(this.seen(message));
    // The list follows after the message itself, since it is built asynchronously.
    void this.getAllConversations().then((all) => {
      for (const hear of [...this.refreshed.values()]) hear(all);
    });
  }

  async getOrSyncHistoryMessages({ channelId, startOrderSeq, onMessages }: ImHistoryRequest): Promise<void> {
    // What was kept is handed over even when the line is cut, and before the cloud answers. A
    // first page can thus call `onMessages` twice.
    if (startOrderSeq === 0 && this.kept.length > 0) onMessages(this.kept);
    await Promise.resolve();
    if (this.cut) throw new Error('cut');
    const all = this.with(channelId);
    // 0 asks for the newest; any other number asks for what came strictly before it.
    const before = startOrderSeq === 0 ? all : all.filter(({ orderSeq }) => orderSeq < startOrderSeq);
    // Newest first. Of 45 messages in one conversation, the first request gives 45 down to 26, the
    // one from 26 gives 25 down to 6, and the one from 6 the last five.
    onMessages(before.slice(-PAGE).reverse());
  }

  async sendTextPayload(channelId: string, _: number, payload: string): Promise<void> {
    if (this.cut) throw new Error('cut');
    this.talk.say(this.uid, ImC2cPeerId.toTencentPeer(channelId), payload);
    // The message has arrived by now, but this promise never settles. On a cut line, by contrast,
    // the call fails and nothing arrives.
    if (this.losesAnswers) await new Promise(() => {});
  }

  async getConversation(channelId: string): Promise<ImUiConversation | null> {
    const messages = this.with(channelId);
    const last = messages.at(-1);
    if (!last) return null;
    const readTo = this.readTo.get(channelId) ?? 0;
    // Only messages of the other side count as unread: if it wrote 1, 2 and 3 and this phone has
    // read up to 2, one is left.
    return {
      channelId,
      channelType: 1,
      unreadCount: messages.filter(({ fromUid, messageSeq }) => fromUid !== this.uid && messageSeq > readTo)
        .length,
      lastMsgTimestamp: last.timestamp,
      lastMsgSeq: last.messageSeq,
      muted: false,
      lastMessageContent: last.payload,
      lastMessageText: '',
    };
  }

  async getAllConversations(): Promise<readonly ImUiConversation[]> {
    if (this.cut) throw new Error('cut');
    // Deleted messages are still counted here. A channel with nothing else gets null from
    // `getConversation` and drops out at the end.
    const own = this.talk.said.filter(({ fromUid, to }) => [fromUid, to].includes(this.uid));
    const channels = new Set(own.map((message) => this.seen(message).channelId));
    const found = await Promise.all([...channels].map((channelId) => this.getConversation(channelId)));
    return found.filter((conversation) => conversation !== null);
  }

  async updateConversationRedDot(channelId: string): Promise<void> {
    // Takes the newest number of the whole talk, not of this channel. Later messages are higher in
    // any channel, so they alone are unread.
    this.readTo.set(channelId, this.talk.said.length);
  }

  async clearChannelMessages(channelId: string): Promise<void> {
    // Hides what is there now. A message that comes later brings the conversation back, with only
    // itself in it.
    for (const { messageId } of this.with(channelId)) this.gone.add(messageId);
  }

  async deleteConversation(channelId: string): Promise<boolean> {
    await this.clearChannelMessages(channelId);
    return true;
  }

  async deleteMessageByClientMsgNo(id: string): Promise<void> {
    // Matched against `messageId`, such as "m3".
    this.gone.add(id);
  }

  /**
   * These are arrow functions, so they keep their line even when passed on alone; `void` drops
   * what the map returns.
   */
  addOnMsgInsertedListener = (key: string, hear: (message: ImRawMessage) => void) =>
    void this.inserted.set(key, hear);
  removeOnMsgInsertedListener = (key: string) => void this.inserted.delete(key);
  addConnectionStatusListener: ImService['addConnectionStatusListener'] = (key, hear) =>
    void this.connection.set(key, hear);
  removeConnectionStatusListener = (key: string) => void this.connection.delete(key);
  addOnConversationListRefreshListener: ImService['addOnConversationListRefreshListener'] = (key, hear) =>
    void this.refreshed.set(key, hear);
  removeOnConversationListRefreshListener = (key: string) => void this.refreshed.delete(key);
}
