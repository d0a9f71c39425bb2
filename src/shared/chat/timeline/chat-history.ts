import { SerialQueue } from '@/core/async/serial-queue';
import { SingleFlight } from '@/core/async/single-flight';
import { withTimeOut } from '@/core/async/time-out';
import type { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import type { ImRawMessage } from '@/shared/im/im-message';
import type { ImService } from '@/shared/im/im-service';

export type HistoryIm = Pick<
  ImService,
  'getOrSyncHistoryMessages' | 'addOnMsgInsertedListener' | 'removeOnMsgInsertedListener'
>;

export interface HistoryReader {
  /** Messages in any order, some of them perhaps known already. */
  readonly found: (messages: readonly ImRawMessage[]) => void;
  readonly heard: (message: ImRawMessage) => void;
  /** Everything up to this message stands too far back: it will be found again from there on. */
  readonly lost: (seq: number) => void;
}

const PAGE_MS = 15_000;
/** So many pages are read to close a hole. */
const MOST_PAGES = 10;

/** Two pages may show the same conversation. */
let histories = 0;

/**
 * What was said in one conversation and what is being said there, from the messaging cloud, without a hole: after a lost
 * connection the newest pages are read until they meet what was there before.
 */
export class ChatHistory {
  /** Whether there may be messages before those that were found. */
  hasOlder = true;
  private isOpen = true;
  private oldestSeq = 0;
  private newestSeq = 0;
  /** From the oldest on, no message up to this one is missing. */
  completeTo = 0;
  /** Nothing was missed since the last reading, so that what comes in follows what is known. */
  private isFollowing = false;
  private losses = 0;
  private readonly listenerKey: string;
  private readonly queue = new SerialQueue();
  private nextReading: Promise<void> | null = null;
  private readonly flights = new SingleFlight<'older'>();

  constructor(
    readonly scope: ImConversationScope,
    private readonly im: HistoryIm,
    private readonly reader: HistoryReader,
  ) {
    this.listenerKey = `${scope.listenerKey}#${++histories}`;
    im.addOnMsgInsertedListener(this.listenerKey, (message) => {
      if (!scope.matchesChannel(message.channelId, message.channelType)) return;
      if (isNumbered(message)) this.note([message]);
      if (this.isFollowing) this.completeTo = this.newestSeq;
      reader.heard(message);
    });
  }

  /** What is still being read is told to nobody. */
  end(): void {
    this.isOpen = false;
    this.im.removeOnMsgInsertedListener(this.listenerKey);
  }

  connectionLost(): void {
    this.isFollowing = false;
    this.losses++;
  }

  /** A message may stand behind this place of which nobody has told, whatever has come in after it. */
  missedSince(place: number): void {
    this.connectionLost();
    this.completeTo = Math.min(this.completeTo, Math.max(1, place));
  }

  /**
   * Ends with a reading that has begun since: one under way may have missed what the caller knows of. Fails when the
   * messaging cloud can't be reached.
   */
  readNewest(): Promise<void> {
    this.nextReading ??= this.queue.add(() => {
      this.nextReading = null;
      return this.readBackToKnown();
    });
    return this.nextReading;
  }

  /** The page before the oldest message. */
  readOlder(): Promise<void> {
    return this.flights.run('older', () =>
      this.queue.add(async () => {
        if (!this.hasOlder || !this.isOpen) return;
        // Not even the newest page could be had before.
        if (this.oldestSeq === 0) return this.readBackToKnown();
        this.hasOlder = (await this.readPage(this.oldestSeq)) !== null;
      }),
    );
  }

  private async readBackToKnown(): Promise<void> {
    const { losses } = this;
    const wasEmpty = this.newestSeq === 0;
    let oldest = await this.readPage(0);
    if (wasEmpty) this.hasOlder = oldest !== null;
    for (let pages = 1; oldest !== null && oldest > this.completeTo && this.isOpen; pages++) {
      if (pages === MOST_PAGES) {
        this.reader.lost(this.completeTo);
        this.oldestSeq = oldest;
        this.hasOlder = true;
        break;
      }
      oldest = await this.readPage(oldest);
    }
    this.completeTo = this.newestSeq;
    this.isFollowing = losses === this.losses;
  }

  /**
   * Answers the place of its oldest message, null when it is empty. The newest page may come twice: as the device has
   * kept it, and then as it is.
   */
  private async readPage(before: number): Promise<number | null> {
    const { channelId, channelType } = this.scope;
    let oldest: number | null = null;
    const onMessages = (messages: readonly ImRawMessage[]) => {
      if (!this.isOpen) return;
      const places = messages.map(({ orderSeq }) => orderSeq);
      oldest = places.length > 0 ? Math.min(...places) : null;
      // What comes first is what all others have to meet.
      if (this.completeTo === 0) this.completeTo = Math.max(0, ...places);
      this.note(messages);
      this.reader.found(messages);
    };
    const request = { channelId, channelType, startOrderSeq: before, onMessages };
    await withTimeOut(this.im.getOrSyncHistoryMessages(request), PAGE_MS);
    return oldest;
  }

  private note(messages: readonly ImRawMessage[]): void {
    for (const { orderSeq } of messages) {
      this.newestSeq = Math.max(this.newestSeq, orderSeq);
      this.oldestSeq = this.oldestSeq === 0 ? orderSeq : Math.min(this.oldestSeq, orderSeq);
    }
  }
}

/** A message that the cloud hasn't numbered yet has its time in the number's place. */
export const isNumbered = ({ messageSeq, timestamp }: ImRawMessage): boolean => messageSeq !== timestamp;
