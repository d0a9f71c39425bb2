import { clock } from './clock';

/**
 * A moment to count down to. What is left is read from the clock and never counted in ticks, which a sleeping
 * page misses.
 */
export class Deadline {
  private constructor(readonly at: number) {}

  static in(ms: number): Deadline {
    return new Deadline(clock.now() + ms);
  }

  static at(time: number): Deadline {
    return new Deadline(time);
  }

  /** Milliseconds that are left, never below 0. */
  get left(): number {
    return Math.max(0, this.at - clock.now());
  }

  get isOver(): boolean {
    return this.left === 0;
  }
}
