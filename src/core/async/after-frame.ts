import { type Cancel, clock } from './clock';

/** A hidden page draws no frames; then this many milliseconds stand for one. */
const FRAME_FALLBACK_MS = 50;

/**
 * Runs once when the next frame has been drawn, in a task of its own, or soon after when the page draws none.
 */
export function afterFrame(run: () => void): Cancel {
  let cancelTask: Cancel = () => {};
  const cancelTimer = clock.after(FRAME_FALLBACK_MS, () => {
    cancelFrame();
    run();
  });
  const cancelFrame = clock.frame(() => {
    cancelTimer();
    cancelTask = clock.after(0, run);
  });
  return () => {
    cancelTimer();
    cancelFrame();
    cancelTask();
  };
}

/** The promise form of `afterFrame`. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => afterFrame(resolve));
}
