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

/** 24.8 days: a longer timer of the browser's fires at once. */
const LONGEST_MS = 2 ** 31 - 1;

/** The real one. */
export const systemClock: Clock = {
  now: () => Date.now(),
  after(ms, run) {
    let id: ReturnType<typeof setTimeout>;
    const wait = (left: number) => {
      id = left > LONGEST_MS ? setTimeout(() => wait(left - LONGEST_MS), LONGEST_MS) : setTimeout(run, left);
    };
    wait(ms);
    return () => clearTimeout(id);
  },
  frame(run) {
    if (typeof requestAnimationFrame !== 'function')
      return systemClock.after(16, () => run(performance.now()));
    const id = requestAnimationFrame(run);
    // A test's page may be gone by then, and its functions with it.
    return () => globalThis.cancelAnimationFrame?.(id);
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
