/*
 * Runs animations on a test clock to check how they end, and checks the easing curve by itself.
 */
import { expect, it } from 'vitest';
import { testClock } from '../async/test-clock';
import { AnimatedValue } from './animated-value';
import { cubicBezier } from './cubic-bezier';

const clock = testClock();

it('arrives after its time, and is taken over by a finger or another animation', async () => {
  const value = new AnimatedValue();
  const seen: number[] = [];
  value.listen((now) => seen.push(now));
  const first = value.animateTo(1, 160);
  await clock.pass(80);
  // 80 of 160 ms is halfway; the precision of 1 allows a difference below 0.05.
  expect(value.value).toBeCloseTo(0.5, 1);
  value.set(0.3);
  // The promise tells whether the animation arrived: false here, since the set value took over.
  await expect(first).resolves.toBe(false);
  const second = value.animateTo(1, 160);
  await clock.pass(32);
  const back = value.animateTo(0, 160);
  await expect(second).resolves.toBe(false);
  await clock.pass(200);
  await expect(back).resolves.toBe(true);
  expect(value.value).toBe(0);
  expect(seen.at(-1)).toBe(0);
  expect(clock.waiting).toBe(0);
});

it('ends on a hidden page too', async () => {
  clock.hidden = true;
  const value = new AnimatedValue();
  const end = value.animateTo(1, 300);
  await clock.pass(500);
  await expect(end).resolves.toBe(true);
  expect(value.value).toBe(1);
});

it.each([
  [[0, 0, 1, 1], 0.25, 0.25],
  [[0.215, 0.61, 0.355, 1], 0.33875, 0.72875],
  [[0.55, 0.055, 0.675, 0.19], 0.584375, 0.216875],
] as const)('follows the curve %j', ([x1, y1, x2, y2], x, y) => {
  expect(cubicBezier(x1, y1, x2, y2)(x)).toBeCloseTo(y, 5);
});
