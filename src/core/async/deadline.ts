import { clock } from './clock';

/**
 * A moment to count down to. What is left is read from the clock and never counted in ticks, which a sleeping
 * page misses.
 */
export class Deadline {
  private constructor(
    private end: number,
    /** What was left at the last look; null when only the clock counts. */
    private known: number | null,
  ) {}

  static in(ms: number): Deadline {
    return new Deadline(clock.now() + ms, ms);
  }

  /** By the phone's clock, wherever that is set to. */
  static at(time: number): Deadline {
    return new Deadline(time, null);
  }

  /** Milliseconds that are left, never below 0. */
  get left(): number {
    const now = clock.now();
    const left = Math.max(0, this.end - now);
    if (this.known === null) return left;
    // Nobody waits until a clock that has been set back has caught up.
    this.known = Math.min(left, this.known);
    this.end = now + this.known;
    return this.known;
  }

  get isOver(): boolean {
    return this.left === 0;
  }
}
