import { type Clock, replaceClock } from './clock';

interface Timer {
  at: number;
  readonly order: number;
  readonly run: () => void;
}

/** So many timers at one moment are one that sets itself anew for ever. */
const MOST_AT_ONCE = 100_000;

/** A clock that stands still until a test moves it. Frames come every 16 ms, unless the page is `hidden`. */
export class FakeClock implements Clock {
  hidden = false;
  private time: number;
  private order = 0;
  private timers = new Set<Timer>();

  constructor(private readonly start = Date.UTC(2026, 0, 1)) {
    this.time = start;
  }

  /** As it was made: what still waits never happens. */
  reset(): void {
    Object.assign(this, new FakeClock(this.start));
  }

  /** Puts a fake clock in place of the real one and answers it with the way back. For a whole file: `testClock`. */
  static install(start?: number): FakeClock & { restore: () => void } {
    const fake = new FakeClock(start);
    return Object.assign(fake, { restore: replaceClock(fake) });
  }

  now(): number {
    return this.time;
  }

  after(ms: number, run: () => void): () => void {
    const timer: Timer = { at: this.time + Math.max(0, ms), order: this.order++, run };
    this.timers.add(timer);
    return () => this.timers.delete(timer);
  }

  frame(run: (time: number) => void): () => void {
    let cancel = () => {};
    const wait = () => {
      cancel = this.after(16, () => (this.hidden ? wait() : run(this.time)));
    };
    wait();
    return () => cancel();
  }

  /** Another time for everybody who asks; what waits takes as long as before. */
  setBack(ms: number): void {
    this.time -= ms;
    for (const timer of this.timers) timer.at -= ms;
  }

  /** Lets `ms` milliseconds pass: runs what falls due in order, and the promises that it settles in between. */
  async pass(ms: number): Promise<void> {
    const end = this.time + ms;
    await settle();
    for (let atOnce = 0; ; ) {
      const next = [...this.timers]
        .filter((timer) => timer.at <= end)
        .sort((a, b) => a.at - b.at || a.order - b.order)[0];
      if (!next) break;
      this.timers.delete(next);
      atOnce = next.at > this.time ? 0 : atOnce + 1;
      if (atOnce > MOST_AT_ONCE) throw new Error(`A timer sets itself anew without an end: ${next.run}`);
      this.time = Math.max(this.time, next.at);
      next.run();
      await settle();
    }
    this.time = end;
  }

  /** How many timers still wait: what a finished object must not leave behind. */
  get waiting(): number {
    return this.timers.size;
  }
}

/** Lets chains of promises run dry. */
async function settle(): Promise<void> {
  for (let turn = 0; turn < 20; turn++) await Promise.resolve();
}
