import { clock } from '@/core/async/clock';
import { Deadline } from '@/core/async/deadline';
import { LiveRoomChatRetentionConfig as limits } from '../domain/room-limits';
import { SlidingWindow } from '../lines/sliding-window';

/** How often the user may speak, and how soon say the same again. */
export class OwnTextLimit {
  private readonly sent = new SlidingWindow(limits.outgoingWindow);
  private last: { readonly text: string; readonly pause: Deadline } | null = null;

  /** In how many milliseconds the text may be sent; 0 for now. */
  waitFor(text: string): number {
    if (this.last?.text === text && !this.last.pause.isOver) return this.last.pause.left;
    if (this.sent.count < limits.outgoingMaxMessages) return 0;
    return Math.max(1, this.sent.freeAt - clock.now());
  }

  count(text: string): void {
    this.sent.take(limits.outgoingMaxMessages);
    this.last = { text, pause: Deadline.in(limits.outgoingDuplicateWindow) };
  }

  /** It hasn't gone out and may be tried again at once. */
  forget(text: string): void {
    if (this.last?.text === text) this.last = null;
  }
}
