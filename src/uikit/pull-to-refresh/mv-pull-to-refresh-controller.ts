/**
 * One pull after another: out with the finger, then either back, or in to wait for the refresh. A page that holds it
 * may keep pulls from starting and end the one that goes on.
 *
 * Its `value` is what is drawn: 0 is nothing, 1 is far enough to refresh, 1.5 as far as it goes.
 */
import { sleep } from '@/core/async/sleep';
import { AnimatedValue } from '@/core/motion/animated-value';
import { cubicBezier } from '@/core/motion/cubic-bezier';

export type PullState =
  'idle' | 'dragging' | 'armed' | 'canceling' | 'settling' | 'loading' | 'complete' | 'finalizing';

/** Milliseconds. */
export interface MvPullToRefreshDurations {
  /** The way back of a whole pull that was let go too early; a shorter one takes less. */
  readonly cancelDuration: number;
  /** How long it stays after the refresh is done. */
  readonly completeDuration: number;
  /** From where it was let go to where it waits. */
  readonly settleDuration: number;
}

export const mvPullToRefreshDurations: MvPullToRefreshDurations = {
  cancelDuration: 500,
  completeDuration: 500,
  settleDuration: 200,
};

/** Pulled so many pixels, it will refresh. */
export const PULL_PX = 100;
const FURTHEST = 1.5;
const FINALIZE_MS = 100;
const ease = cubicBezier(0.25, 0.1, 0.25, 1);

export class MvPullToRefreshController {
  readonly value = new AnimatedValue(0);
  private current: PullState = 'idle';
  private isEnabled = true;
  private durations = mvPullToRefreshDurations;
  private readonly listeners = new Set<(state: PullState) => void>();

  get state(): PullState {
    return this.current;
  }

  get isLoading(): boolean {
    return this.current === 'loading';
  }

  get isDraggingOrArmed(): boolean {
    return this.current === 'dragging' || this.current === 'armed';
  }

  /** How far it is pulled, in pixels. */
  get pullOffset(): number {
    return this.value.value * PULL_PX;
  }

  /** Tells changes of the state. */
  readonly listen = (tell: (state: PullState) => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

  enableRefresh(): void {
    this.isEnabled = true;
  }

  /** No new pull starts; one that goes on is left alone. */
  disableRefresh(): void {
    this.isEnabled = false;
  }

  /** Ends a pull that a finger still holds. */
  dismissActivePull(): void {
    if (this.isDraggingOrArmed) void this.goBack();
  }

  /** A finger begins to pull. Answers whether it may. One that is on its way back is caught. */
  begin(durations = mvPullToRefreshDurations): boolean {
    if (!this.isEnabled || (this.current !== 'idle' && this.current !== 'canceling')) return false;
    this.durations = durations;
    this.value.stop();
    this.become('dragging');
    return true;
  }

  /** The finger goes on, down positive. Answers how much of its way up was left over when nothing was pulled any more. */
  pull(pixels: number): number {
    if (!this.isDraggingOrArmed) return 0;
    const wanted = this.value.value + pixels / PULL_PX;
    this.value.set(Math.max(0, Math.min(FURTHEST, wanted)));
    this.become(this.value.value >= 1 ? 'armed' : 'dragging');
    return Math.min(0, wanted) * PULL_PX;
  }

  /** The finger let go. Ends when all is back in its place; a refresh that failed fails it, after that. */
  async release(refresh: () => Promise<unknown>): Promise<void> {
    if (this.current === 'dragging') return this.goBack();
    if (this.current !== 'armed') return;
    this.become('settling');
    await this.value.animateTo(1, this.durations.settleDuration);
    this.become('loading');
    try {
      await refresh();
    } finally {
      this.become('complete');
      await sleep(this.durations.completeDuration);
      this.become('finalizing');
      await this.value.animateTo(0, FINALIZE_MS);
      this.become('idle');
    }
  }

  private async goBack(): Promise<void> {
    this.become('canceling');
    const ms = this.durations.cancelDuration * this.value.value;
    if (await this.value.animateTo(0, ms, ease)) this.become('idle');
  }

  private become(state: PullState): void {
    if (state === this.current) return;
    this.current = state;
    for (const tell of [...this.listeners]) tell(state);
  }
}
