/**
 * A number that moves: to a target by itself, or wherever a finger holds it. What is drawn follows it by listening
 * and writing to the element; nothing here goes through React.
 *
 * An animation always ends, also on a hidden page, which draws no frames.
 */
import { type Cancel, clock } from '../async/clock';
import { type Curve, linear } from './cubic-bezier';

/** A frame may carry a time from long before it is drawn; the first one moves at most this far. */
const FIRST_STEP_MS = 16;
/** So much later than planned an animation is ended without its frames. */
const LATE_MS = 100;

export class AnimatedValue {
  private current: number;
  private goal: number;
  private readonly listeners = new Set<(value: number) => void>();
  private running: { readonly cancel: Cancel; readonly end: (arrived: boolean) => void } | null = null;

  constructor(initial = 0) {
    this.current = initial;
    this.goal = initial;
  }

  get value(): number {
    return this.current;
  }

  /** Where it stands or will stand. */
  get target(): number {
    return this.goal;
  }

  get isMoving(): boolean {
    return this.running !== null;
  }

  /** Puts it somewhere, as a finger does. A running animation ends there. */
  set(value: number): void {
    this.stop();
    this.goal = value;
    this.place(value);
  }

  /** Answers true when it arrived, false when something else took over on the way. */
  animateTo(target: number, ms: number, curve: Curve = linear): Promise<boolean> {
    this.stop();
    this.goal = target;
    const from = this.current;
    if (ms <= 0 || from === target) {
      this.place(target);
      return Promise.resolve(true);
    }
    return new Promise((resolve) => {
      let elapsed = 0;
      let last: number | null = null;
      let cancelFrame: Cancel;
      const step = (time: number) => {
        elapsed += last === null ? Math.min(FIRST_STEP_MS, ms) : Math.max(0, time - last);
        last = time;
        if (elapsed >= ms) return arrive();
        this.place(from + (target - from) * curve(elapsed / ms));
        // A listener may have taken over.
        if (this.running === run) cancelFrame = clock.frame(step);
      };
      const arrive = () => {
        this.running = null;
        run.cancel();
        this.place(target);
        resolve(true);
      };
      const cancelTimer = clock.after(ms + LATE_MS, arrive);
      const run = {
        cancel: () => {
          cancelTimer();
          cancelFrame();
        },
        end: resolve,
      };
      cancelFrame = clock.frame(step);
      this.running = run;
    });
  }

  /** Stays where it is. */
  stop(): void {
    const running = this.running;
    if (!running) return;
    this.running = null;
    running.cancel();
    this.goal = this.current;
    running.end(false);
  }

  listen(tell: (value: number) => void): () => void {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  }

  private place(value: number): void {
    if (value === this.current) return;
    this.current = value;
    for (const tell of [...this.listeners]) tell(value);
  }
}
