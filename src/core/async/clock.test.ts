/*
 * Checks the real clock on faked browser timers: waits longer than one timer can hold, and frames
 * that never come.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { afterFrame } from './after-frame';
import { clock } from './clock';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const DAY_MS = 24 * 3600 * 1000;

it('waits 60 days when it is asked to, and can be stopped on the way', () => {
  const run = vi.fn();
  // 5,184,000,000 ms are split into two timers of 2,147,483,647 and one of 889,032,706.
  clock.after(60 * DAY_MS, run);
  const stop = clock.after(60 * DAY_MS, run);
  vi.advanceTimersByTime(59 * DAY_MS);
  expect(run).not.toHaveBeenCalled();
  stop();
  vi.advanceTimersByTime(DAY_MS);
  expect(run).toHaveBeenCalledOnce();
  expect(vi.getTimerCount()).toBe(0);
});

it('runs what waits for a frame though the page has gone meanwhile', () => {
  vi.stubGlobal('requestAnimationFrame', () => 1);
  vi.stubGlobal('cancelAnimationFrame', () => {});
  const run = vi.fn();
  afterFrame(run);
  vi.unstubAllGlobals();
  // The fallback comes after 50 ms and its task 0 ms later, so 60 are enough.
  vi.advanceTimersByTime(60);
  expect(run).toHaveBeenCalledOnce();
});
