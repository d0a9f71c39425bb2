import { type Cancel, clock } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';
import { ImSystemSignalFilter } from '@/shared/im/live-room/im-system-signal-filter';
import { onNextBroadcast } from '../../room/state/next-broadcast';
import type { ChatMessage } from '../domain/chat-message';
import { LiveRoomChatRetentionConfig as limits } from '../domain/room-limits';
import { SlidingWindow } from './sliding-window';

type Lines = readonly ChatMessage[];

/**
 * The lines of the room's chat, the newest first. However many come in, the list changes once a second and keeps the last
 * 120. Only the user's own lines are there at once, and never lost.
 */
export class LiveRoomChatMessageBuffer extends Controller<Lines> {
  /** When this talk began: what was given before is no part of it. */
  since = 0;
  /** The oldest first. */
  private pending: ChatMessage[] = [];
  private cancelFlush: Cancel | null = null;
  private readonly notices = new SlidingWindow(limits.systemNoticeWindow);
  private readonly senders = new Map<string, SlidingWindow>();

  protected override build(): Lines {
    this.ref.onDispose(() => this.cancelFlush?.());
    onNextBroadcast(this.ref, () => this.clear());
    return [];
  }

  /** What others say. */
  enqueueMessage(line: ChatMessage): void {
    if (looksLikeJson(line)) return;
    if (isStyledNotice(line)) this.dropPlainTwins(line);
    else if (!this.isWithinLimits(line)) return;
    this.pending.push(line);
    if (this.pending.length > limits.maxPendingMessages) this.pending.shift();
    this.cancelFlush ??= clock.after(limits.flushInterval, () => this.flushPendingMessages());
  }

  /** What the user says: beyond all limits. */
  appendOwn(line: ChatMessage): void {
    this.pending.push(line);
    this.flushPendingMessages();
  }

  flushPendingMessages(): void {
    this.cancelFlush?.();
    this.cancelFlush = null;
    for (const [key, window] of this.senders) if (window.count === 0) this.senders.delete(key);
    if (this.pending.length === 0) return;
    const newest = this.pending.reverse();
    this.pending = [];
    this.show([...newest, ...this.state]);
  }

  /** Lines in the order in which they were said, all at once and beyond the limits: those that had to wait. */
  appendImmediateLiveMessages(lines: Lines): void {
    this.flushPendingMessages();
    const shown = new Set(this.state.flatMap(keysOf));
    const fresh: ChatMessage[] = [];
    for (const line of lines) {
      if (looksLikeJson(line) || keysOf(line).some((key) => shown.has(key))) continue;
      for (const key of keysOf(line)) shown.add(key);
      fresh.unshift(line);
    }
    if (fresh.length > 0) this.show([...fresh, ...this.state]);
  }

  /** What was said before everything that is shown, the newest first. */
  seedHistoryMessages(lines: Lines): void {
    this.flushPendingMessages();
    const shown = new Set(this.state.map(({ id }) => id));
    const older = lines.filter(({ id }) => !shown.has(id) && shown.add(id));
    if (older.length > 0) this.show([...this.state, ...older]);
  }

  remove(id: string): void {
    this.pending = this.pending.filter((line) => line.id !== id);
    if (this.state.some((line) => line.id === id)) this.show(this.state.filter((line) => line.id !== id));
  }

  /** `change` answers the same line where nothing changes. */
  patchOwn(change: (line: ChatMessage) => ChatMessage): void {
    const patch = (line: ChatMessage) => (line.isSelf ? change(line) : line);
    this.pending = this.pending.map(patch);
    const lines = this.state.map(patch);
    if (lines.some((line, at) => line !== this.state[at])) this.show(lines);
  }

  clear(): void {
    this.cancelFlush?.();
    this.cancelFlush = null;
    this.pending = [];
    this.senders.clear();
    this.since = clock.now();
    this.state = [];
  }

  private show(lines: Lines): void {
    this.state = lines.slice(0, limits.maxMessages);
  }

  private isWithinLimits(line: ChatMessage): boolean {
    if (line.isSystem) return this.notices.take(limits.systemNoticeMaxMessages);
    const key = senderKeyOf(line) || line.id;
    const window = this.senders.get(key) ?? new SlidingWindow(limits.perSenderWindow);
    this.senders.set(key, window);
    return window.take(mostOf(line));
  }

  /** The same news may have come without its look before. */
  private dropPlainTwins({ id, text }: ChatMessage): void {
    const isOther = (line: ChatMessage) =>
      !line.isSystem || isStyledNotice(line) || (line.id !== id && (!text.trim() || line.text !== text));
    this.pending = this.pending.filter(isOther);
    if (!this.state.every(isOther)) this.show(this.state.filter(isOther));
  }
}

const looksLikeJson = ({ text }: ChatMessage) => ImSystemSignalFilter.looksLikeJsonEnvelope(text);

const isStyledNotice = ({ isSystem, clubLevelUpStyle, intimacyLevelUpStyle, joinStyle }: ChatMessage) =>
  isSystem && (clubLevelUpStyle ?? intimacyLevelUpStyle ?? joinStyle) !== null;

const senderKeyOf = ({ senderId, senderName }: ChatMessage) => senderId?.trim() || senderName?.trim() || '';

const mostOf = ({ anchorLevel, vipLevel }: ChatMessage): number => {
  if ((anchorLevel ?? 0) > 0) return limits.anchorSenderMaxMessages;
  return (vipLevel ?? 0) > 0 ? limits.vipSenderMaxMessages : limits.perSenderMaxMessages;
};

/** By which a line that had to wait is known to be there already: its id, and the same words of the same person. */
function keysOf(line: ChatMessage): string[] {
  const sender = senderKeyOf(line);
  const words = line.text.trim();
  return sender && words ? [line.id, `${line.isSystem}|${sender}|${words}`] : [line.id];
}

export const liveRoomChatProvider = provideController('liveRoomChat', () => new LiveRoomChatMessageBuffer(), {
  keep: 'visit',
});
