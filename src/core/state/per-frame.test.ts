/*
 * Checks on a test clock that `perFrame` writes the last value once a frame, gets past a write
 * that throws and keeps the distance set by `every`. No test may leave a timer behind.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { testClock } from '../async/test-clock';
import { Log } from '../log/log';
import { perFrame } from './per-frame';

const clock = testClock();
afterEach(() => {
  expect(clock.waiting).toBe(0);
});

it('writes 300 values that come in tasks of their own once a frame, the last of each', async () => {
  const wrote: number[] = [];
  const keep = perFrame((value: number) => wrote.push(value));
  for (let n = 1; n <= 300; n++) {
    keep(n);
    if (n % 10 === 0) await clock.pass(1);
  }
  await clock.pass(16);
  expect(wrote.length).toBeLessThan(4);
  expect(wrote.at(-1)).toBe(300);
});

it('goes on where no frames are drawn, and past a write that fails', async () => {
  const logged = vi.spyOn(Log, 'e').mockImplementation(() => {});
  clock.hidden = true;
  const wrote = vi.fn();
  // Waits first in the set that all writers share, so its error is met before the second write has
  // its turn.
  perFrame(() => {
    throw new Error('broken');
  })(1);
  perFrame(wrote)(2);
  await clock.pass(50);
  expect(wrote).toHaveBeenCalledWith(2);
  expect(logged).toHaveBeenCalledOnce();
  logged.mockRestore();
});

it('keeps a distance when asked to, and loses nothing', async () => {
  const wrote: [number, number][] = [];
  const start = clock.now();
  const keep = perFrame((value: number) => wrote.push([value, clock.now() - start]), { every: 250 });
  for (let n = 1; n <= 6; n++) {
    keep(n);
    await clock.pass(100);
  }
  await clock.pass(1000);
  // After the write at 16 the next may come from 16 + 250 = 266, and waiting for a frame makes it
  // 282; likewise 282 + 250 + 16 = 548.
  expect(wrote).toEqual([
    [1, 16],
    [3, 282],
    [6, 548],
  ]);
});

it('writes at once or never what waits when its owner ends', async () => {
  const wrote = vi.fn();
  const keep = perFrame(wrote);
  keep(1);
  keep.flush();
  keep(2);
  keep.cancel();
  await clock.pass(100);
  expect(wrote.mock.calls).toEqual([[1]]);
});
