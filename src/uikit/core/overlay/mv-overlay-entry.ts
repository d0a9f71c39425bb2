import type { ReactNode } from 'react';
import { type Cancel, clock } from '@/core/async/clock';
import { AnimatedValue } from '@/core/motion/animated-value';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';

const DAY_MS = 24 * 60 * 60 * 1000;
/** Whatever is to stay this long stays until somebody takes it away. */
const FOR_GOOD_MS = 365 * DAY_MS;

export type MvOverlayBuilder = (entry: MvOverlayEntry) => ReactNode;

/** One thing that a queue shows: it comes in, stays for its time and goes. */
export class MvOverlayEntry {
  private static count = 0;

  readonly id = MvOverlayEntry.count++;
  /** From 0, before it is there, to 1; back to 0 on its way out. */
  readonly progress = new AnimatedValue();
  private state: 'waiting' | 'shown' | 'leaving' = 'waiting';
  private cancelTimer: Cancel = () => {};

  constructor(
    readonly key: string,
    readonly draw: MvOverlayBuilder,
    public duration: number,
    private readonly gone: () => void,
  ) {}

  get isLeaving(): boolean {
    return this.state === 'leaving';
  }

  /** It has been drawn. Only now it begins to move, and its time to run. */
  enter(): void {
    if (this.state !== 'waiting') return;
    this.state = 'shown';
    void this.progress.animateTo(1, MvMotion.resolveDuration(mvMotion.overlayEnter));
    this.resumeTimer();
  }

  pauseTimer(): void {
    this.cancelTimer();
  }

  /** Its time begins anew; what is left of it isn't kept. */
  resumeTimer(): void {
    this.cancelTimer();
    if (this.state !== 'shown' || this.duration >= FOR_GOOD_MS) return;
    this.cancelTimer = clock.after(this.duration, () => this.dismiss());
  }

  async dismiss(): Promise<void> {
    if (this.isLeaving) return;
    this.state = 'leaving';
    this.cancelTimer();
    await this.progress.animateTo(0, MvMotion.resolveDuration(mvMotion.overlayExit));
    this.gone();
  }
}
