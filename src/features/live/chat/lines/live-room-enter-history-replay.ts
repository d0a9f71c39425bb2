import { type Cancel, clock } from '@/core/async/clock';
import { asOlderEnterHistory, type ChatMessage } from '../domain/chat-message';
import { isMemberEnterSystemNotice } from '../domain/named-notices';
import { historyLimits as limits } from '../domain/room-limits';

type Lines = readonly ChatMessage[];

interface Chat {
  /** In the order in which they were said. */
  appendImmediateLiveMessages(lines: Lines): void;
  /** The newest first. */
  seedHistoryMessages(lines: Lines): void;
}

/**
 * Whoever comes in sees the last lines come one by one, then the talk as it goes on; what was said before stands above. What
 * others say meanwhile waits.
 */
export class LiveRoomEnterHistoryReplay {
  private history: ChatMessage[] = [];
  private live: ChatMessage[] = [];
  private stage: 'waiting' | 'replaying' | 'finished' = 'waiting';
  private cancel: Cancel = () => {};

  constructor(
    private readonly chat: Chat,
    private readonly onFinished: () => void,
  ) {}

  /** What was said before the user came. */
  holdHistory(lines: Lines): void {
    const ordinary = lines.filter((line) => !isArrival(line));
    // By now it is what others have said meanwhile.
    if (this.stage === 'replaying') return this.holdLive(ordinary.toSorted(oldestFirst));
    if (this.stage === 'finished')
      return this.chat.appendImmediateLiveMessages(ordinary.toSorted(oldestFirst).slice(-limits.heldLines));
    const known = new Set(this.history.map(({ id }) => id));
    this.history.push(...ordinary.filter(({ id }) => !known.has(id)));
  }

  /** All that was said before is here, or can't be had. */
  markHistorySettled(): void {
    if (this.stage !== 'waiting') return;
    this.stage = 'replaying';
    const lines = this.history.toSorted(oldestFirst);
    this.replay(lines.slice(-limits.replayed), lines.slice(0, -limits.replayed));
  }

  /** Answers whether the line is kept, or not wanted; otherwise it is shown as any other. */
  tryHoldLiveMessage(line: ChatMessage): boolean {
    if (this.stage === 'finished') return false;
    if (!isArrival(line)) this.holdLive([line]);
    return true;
  }

  dispose(): void {
    this.stage = 'finished';
    this.cancel();
  }

  private holdLive(lines: Lines): void {
    this.live = [...this.live, ...lines].slice(-limits.heldLines);
  }

  private replay([line, ...rest]: Lines, older: Lines): void {
    if (!line) return this.finish(older);
    this.chat.appendImmediateLiveMessages([line]);
    this.cancel = clock.after(limits.tick, () => this.replay(rest, older));
  }

  private finish(older: Lines): void {
    this.stage = 'finished';
    this.chat.appendImmediateLiveMessages(this.live);
    this.onFinished();
    this.chat.seedHistoryMessages(older.map(asOlderEnterHistory).toReversed());
    this.live = [];
    this.history = [];
  }
}

const isArrival = ({ isSystem, text }: ChatMessage) => isSystem && isMemberEnterSystemNotice(text);

const oldestFirst = (a: ChatMessage, b: ChatMessage) =>
  a.createdAt - b.createdAt || (a.id < b.id ? -1 : a.id > b.id ? 1 : 0);
