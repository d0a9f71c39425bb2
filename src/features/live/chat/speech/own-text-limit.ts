import { clock } from '@/core/async/clock';
import { LiveRoomChatRetentionConfig as limits } from '../domain/room-limits';
import { SlidingWindow } from '../lines/sliding-window';

/** How often the user may speak, and how soon say the same again. */
export class OwnTextLimit {
  private readonly sent = new SlidingWindow(limits.outgoingWindow);
  private last: { readonly text: string; readonly at: number } | null = null;

  /** In how many milliseconds the text may be sent; 0 for now. */
  waitFor(text: string): number {
    const now = clock.now();
    if (this.last?.text === text) {
      const rest = this.last.at + limits.outgoingDuplicateWindow - now;
      if (rest >= 0) return Math.max(1, rest);
    }
    if (this.sent.count < limits.outgoingMaxMessages) return 0;
    return Math.max(1, this.sent.freeAt - now);
  }

  count(text: string): void {
    this.sent.take(limits.outgoingMaxMessages);
    this.last = { text, at: clock.now() };
  }

  /** It hasn't gone out and may be tried again at once. */
  forget(text: string): void {
    if (this.last?.text === text) this.last = null;
  }
}
