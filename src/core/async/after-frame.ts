import { type Cancel, clock } from './clock';

/** A hidden page draws no frames; then this many milliseconds stand for one. */
const FRAME_FALLBACK_MS = 50;

/** Runs once with the next frame, or soon after when the page draws none. */
export function inFrame(run: () => void): Cancel {
  const stop = () => {
    cancelFrame();
    cancelTimer();
  };
  const runOnce = () => {
    stop();
    run();
  };
  const cancelTimer = clock.after(FRAME_FALLBACK_MS, runOnce);
  const cancelFrame = clock.frame(runOnce);
  return stop;
}

/** Runs once when the next frame has been drawn, in a task of its own. */
export function afterFrame(run: () => void): Cancel {
  let cancelTask: Cancel = () => {};
  const cancelFrame = inFrame(() => {
    cancelTask = clock.after(0, run);
  });
  return () => {
    cancelFrame();
    cancelTask();
  };
}

/** The promise form of `afterFrame`. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => afterFrame(resolve));
}
