/**
 * Shows short-lived things above every page, one at a time and in the order in which they came. Who needs a queue
 * keeps one for the life of the app; two queues know nothing of each other.
 *
 * It can be called at any time, by code without a component too, and never throws: what comes before
 * `MvOverlayHost` is mounted waits for it.
 */
import { afterFrame } from '@/core/async/after-frame';
import type { ScreenContext } from '@/router/screen-context';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { type MvOverlayBuilder, MvOverlayEntry } from './mv-overlay-entry';
import { shownOverlays } from './shown-overlays';

/** Holds what is on the screen under a key; does nothing while that is something else. */
export interface MvOverlayHandle {
  pauseTimer(): void;
  /** The full duration begins anew. */
  resumeTimer(): void;
}

/** What to do when the key is already on the screen or waiting; without either the call is ignored. */
export interface MvOverlayOptions {
  /** Its time begins anew. Wins over `replace`. */
  readonly renew?: boolean;
  /** It goes, and the new one joins the end of the queue. */
  readonly replace?: boolean;
  /** Milliseconds. From 365 days on it stays until it is dismissed. */
  readonly duration?: number;
}

const IDLE: MvOverlayHandle = { pauseTimer() {}, resumeTimer() {} };

export class MvOverlayQueue {
  private pending: MvOverlayEntry[] = [];
  private current: MvOverlayEntry | null = null;
  private isNextScheduled = false;

  /** `mostWaiting`: when there are more, the oldest lose their turn. */
  constructor(private readonly mostWaiting = Number.POSITIVE_INFINITY) {}

  /** Nothing is shown for a screen that has gone. Code that belongs to no screen passes null. */
  show(
    screen: ScreenContext | null,
    draw: MvOverlayBuilder,
    key: string,
    { renew = false, replace = false, duration = mvMotion.toastShort }: MvOverlayOptions = {},
  ): MvOverlayHandle {
    if (screen && !isDrawn(screen)) return IDLE;
    const shown = this.shownAs(key);
    const waiting = this.pending.find((entry) => entry.key === key);
    if (shown || waiting) {
      if (renew) {
        if (shown) shown.resumeTimer();
        else if (waiting) waiting.duration = duration;
        return IDLE;
      }
      if (!replace) return IDLE;
      this.pending = this.pending.filter((entry) => entry !== waiting);
      if (shown) this.dismissCurrent();
    }
    this.pending.push(new MvOverlayEntry(key, draw, duration, () => this.removeCurrent()));
    if (this.pending.length > this.mostWaiting) this.pending.shift();
    this.scheduleNext();
    return {
      pauseTimer: () => this.shownAs(key)?.pauseTimer(),
      resumeTimer: () => this.shownAs(key)?.resumeTimer(),
    };
  }

  dismissCurrent(): void {
    void this.current?.dismiss();
  }

  /** Also what hasn't had its turn. */
  dismissAll(): void {
    this.pending = [];
    this.dismissCurrent();
  }

  /** What is on its way out has been seen: its twin waits for a turn of its own. */
  private shownAs(key: string): MvOverlayEntry | null {
    return this.current?.key === key && !this.current.isLeaving ? this.current : null;
  }

  private scheduleNext(): void {
    if (this.isNextScheduled) return;
    this.isNextScheduled = true;
    afterFrame(() => {
      this.isNextScheduled = false;
      if (this.current) return;
      this.current = this.pending.shift() ?? null;
      if (this.current) shownOverlays.add(this.current);
    });
  }

  private removeCurrent(): void {
    if (this.current) shownOverlays.remove(this.current);
    this.current = null;
    this.scheduleNext();
  }
}

/** A screen on its way out still has a say: "saved" is often told right after it was closed. */
function isDrawn(screen: ScreenContext): boolean {
  return screen.isShown || screen.navigator.view.entries.some((entry) => entry.screen === screen);
}
