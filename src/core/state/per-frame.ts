/**
 * What changes many times a second is kept until the next frame, and the last value wins: 300 messages that come in
 * tasks of their own draw a list once. All that waits is written in one go, so that it is also drawn in one.
 */
import { inFrame } from '../async/after-frame';
import { type Cancel, clock } from '../async/clock';
import { Log } from '../log/log';

export interface PerFrame<T> {
  /** Writes it with the next frame, unless a newer one comes before. */
  (value: T): void;
  /** Writes at once what waits. */
  flush(): void;
  /** Forgets what waits. Whoever ends calls it. */
  cancel(): void;
}

export interface PerFrameOptions {
  /** At least this many milliseconds lie between two writes. */
  readonly every?: number;
}

/** Everything that waits for the next frame, whoever asked for it. */
const waitingForFrame = new Set<() => void>();

export function perFrame<T>(write: (value: T) => void, { every = 0 }: PerFrameOptions = {}): PerFrame<T> {
  let next: { readonly value: T } | null = null;
  let lastAt = Number.NEGATIVE_INFINITY;
  let cancelWait: Cancel = () => {};

  const cancel = () => {
    cancelWait();
    waitingForFrame.delete(flush);
    next = null;
  };
  const flush = () => {
    const now = next;
    cancel();
    if (!now) return;
    lastAt = clock.now();
    write(now.value);
  };
  const waitForFrame = () => {
    waitingForFrame.add(flush);
    cancelWait = inFrame(writeAll);
  };
  const keep = (value: T) => {
    const isWaiting = next !== null;
    next = { value };
    if (isWaiting) return;
    const rest = lastAt + every - clock.now();
    if (rest > 0) cancelWait = clock.after(rest, waitForFrame);
    else waitForFrame();
  };
  return Object.assign(keep, { flush, cancel });
}

function writeAll(): void {
  for (const flush of [...waitingForFrame]) {
    try {
      flush();
    } catch (error) {
      Log.e('[PerFrame] a write failed', error);
    }
  }
}
