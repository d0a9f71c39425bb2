/**
 * Which one arrival or like a room shows just now. Each stays for a second at least; a crowd that comes in within five
 * becomes one line with its number. It has no timer of its own: its owner calls `advance` when `nextWakeAt` has come.
 */
import { clock } from '@/core/async/clock';
import type { ChatMessage } from './chat-message';

const SECOND = 1000;
const SHORTEST_SHOW = SECOND;
const LONGEST_SHOW = 2 * SECOND;
/** What couldn't be shown by then is no news any more. */
const LONGEST_WAIT = 5 * SECOND;
const SUMMARY_WINDOW = 5 * SECOND;
const REPEAT_WINDOW = 10 * SECOND;
const MOST_COUNTED = 1000;
const MOST_REMEMBERED = 4096;

export type LiveRoomActivityKind = 'arrival' | 'like' | 'arrivalSummary';

export interface LiveRoomActivity {
  readonly kind: LiveRoomActivityKind;
  /** The line that told it; of several arrivals the last one's. */
  readonly message: ChatMessage;
  readonly at: number;
  /** How many have come, of a summary. Null when there are too many to count. */
  readonly count: number | null;
}

/** Those who have come in since the last summary. */
interface Crowd {
  readonly dueAt: number;
  readonly userIds: Set<string>;
  isExact: boolean;
  last: ChatMessage | null;
}

export class LiveRoomActivityScheduler {
  /** One of each kind: the newest is news enough. */
  private readonly waiting = new Map<LiveRoomActivityKind, LiveRoomActivity>();
  private readonly seen = new Map<string, number>();
  private crowd: Crowd | null = null;
  private muted: ReadonlySet<string> = new Set();
  private shown: { readonly activity: LiveRoomActivity; readonly since: number } | null = null;

  get current(): LiveRoomActivity | null {
    return this.shown?.activity ?? null;
  }

  /** Null while nothing is going to change by itself. */
  get nextWakeAt(): number | null {
    const times = this.crowd ? [this.crowd.dueAt] : [];
    if (this.shown) times.push(this.shown.since + (this.waiting.size > 0 ? SHORTEST_SHOW : LONGEST_SHOW));
    return times.length > 0 ? Math.min(...times) : null;
  }

  add(kind: 'arrival' | 'like', message: ChatMessage): void {
    this.advance();
    const now = clock.now();
    for (const [key, at] of this.seen) {
      if (now - at < REPEAT_WINDOW) break;
      this.seen.delete(key);
    }
    if (!message.id || this.seen.has(message.id)) return;
    if (this.seen.size >= MOST_REMEMBERED) {
      if (kind === 'arrival' && this.crowd) this.crowd.isExact = false;
      return;
    }
    this.seen.set(message.id, now);
    if (kind === 'arrival') this.count(message, now);
    if (!this.isMuted(message)) this.waiting.set(kind, { kind, message, at: now, count: null });
    this.select(now);
  }

  advance(): void {
    const now = clock.now();
    if (this.crowd && now >= this.crowd.dueAt) {
      const { last, isExact, userIds, dueAt } = this.crowd;
      this.crowd = null;
      if (last && !(isExact && userIds.size <= 1)) {
        const count = isExact ? userIds.size : null;
        this.waiting.set('arrivalSummary', { kind: 'arrivalSummary', message: last, at: dueAt, count });
      }
    }
    this.select(now);
  }

  /** By the ids of users, or of single lines. */
  setMutedUsers(ids: readonly string[]): void {
    this.muted = new Set(ids.map((id) => id.trim()).filter(Boolean));
    for (const [kind, { message }] of this.waiting) if (this.isMuted(message)) this.waiting.delete(kind);
    if (this.shown && this.isMuted(this.shown.activity.message)) this.shown = null;
    if (this.crowd?.last && this.isMuted(this.crowd.last)) this.crowd.last = null;
    this.select(clock.now());
  }

  private count(message: ChatMessage, now: number): void {
    this.crowd ??= { dueAt: now + SUMMARY_WINDOW, userIds: new Set(), isExact: true, last: null };
    const { crowd } = this;
    const userId = message.senderId?.trim() ?? '';
    if (!this.isMuted(message) && (userId || !crowd.last)) crowd.last = message;
    const isCounted = userId !== '' && (crowd.userIds.has(userId) || crowd.userIds.size < MOST_COUNTED);
    if (isCounted) crowd.userIds.add(userId);
    else crowd.isExact = false;
  }

  private select(now: number): void {
    for (const [kind, { at }] of this.waiting) if (now - at >= LONGEST_WAIT) this.waiting.delete(kind);
    if (this.shown) {
      const age = now - this.shown.since;
      if (age < SHORTEST_SHOW) return;
      if (age >= LONGEST_SHOW) this.shown = null;
    }
    const oldestFirst = [...this.waiting.values()].sort((a, b) => a.at - b.at);
    const next = this.waiting.get('arrivalSummary') ?? oldestFirst[0];
    if (!next) return;
    this.waiting.delete(next.kind);
    this.shown = { activity: next, since: now };
  }

  private isMuted({ id, senderId }: ChatMessage): boolean {
    return this.muted.has(senderId?.trim() ?? '') || this.muted.has(id.trim());
  }
}
