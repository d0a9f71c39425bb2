/**
 * The one clock of the app. Whatever waits or asks for the time goes through it, so that a test can move time by
 * hand instead of waiting for it.
 */
export type Cancel = () => void;

export interface Clock {
  /** Milliseconds since the epoch. */
  now(): number;
  /** Runs once after `ms` milliseconds. */
  after(ms: number, run: () => void): Cancel;
  /** Runs once with the next frame that the page draws: never, while the page is hidden. */
  frame(run: (time: number) => void): Cancel;
}

const systemClock: Clock = {
  now: () => Date.now(),
  after(ms, run) {
    const id = setTimeout(run, ms);
    return () => clearTimeout(id);
  },
  frame(run) {
    if (typeof requestAnimationFrame !== 'function')
      return systemClock.after(16, () => run(performance.now()));
    const id = requestAnimationFrame(run);
    return () => cancelAnimationFrame(id);
  },
};

let current: Clock = systemClock;

export const clock: Clock = {
  now: () => current.now(),
  after: (ms, run) => current.after(ms, run),
  frame: (run) => current.frame(run),
};

/** Puts another clock in place (tests) and answers how to put the old one back. */
export function replaceClock(next: Clock): () => void {
  const before = current;
  current = next;
  return () => {
    current = before;
  };
}
