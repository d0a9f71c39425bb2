import { type Cancel, clock } from '@/core/async/clock';
import { Deadline } from '@/core/async/deadline';
import { pick } from '@/core/l10n/pick';

const WINDOW_MS = 3000;
/** The last notice has left by then. */
const PAUSE_MS = 450;

/**
 * Keeps a burst of failures from becoming a burst of notices. A notice opens a window of three seconds, in which it
 * isn't repeated and others wait. What has waited ends as one notice, the first that says anything.
 */
export class GlobalNotices {
  private window = Deadline.at(0);
  private shown: string | null = null;
  private waiting: string[] = [];
  private cancelFlush: Cancel = () => {};

  constructor(private readonly show: (message: string) => void) {}

  add(message: string): void {
    if (this.window.isOver) this.present([message]);
    else if (!message.trim() || message.trim() !== this.shown) this.waiting.push(message);
    this.flushLater();
  }

  private present(messages: readonly string[]): void {
    const message =
      messages.map((text) => text.trim()).find(Boolean) ??
      pick('操作失败，请稍后重试', 'Operation failed, please try again later');
    this.shown = message;
    this.waiting = this.waiting.filter((text) => text.trim() !== message);
    this.window = Deadline.in(WINDOW_MS);
    this.show(message);
  }

  private flushLater(): void {
    this.cancelFlush();
    if (this.waiting.length > 0) {
      this.cancelFlush = clock.after(this.window.left + PAUSE_MS, () => this.present(this.waiting.splice(0)));
    }
  }
}
