/*
 * Takes one controller at a time through whole pulls, with a test clock in place of real waiting.
 * Each test plays the finger with `begin`, `pull` and `release` or a dismissal, lets time pass,
 * and compares the recorded states and the offset. The listener is added before anything happens,
 * so the recorded order is complete but lacks the first `idle`.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { MvPullToRefreshController } from './mv-pull-to-refresh-controller';

const clock = testClock();
let controller: MvPullToRefreshController;
let states: string[];

beforeEach(() => {
  controller = new MvPullToRefreshController();
  states = [];
  controller.listen((state) => states.push(state));
});
afterEach(() => {
  // No test may leave a timer behind that could run on into the next one.
  expect(clock.waiting).toBe(0);
});

it('refreshes from a hundred pixels on, and waits for the end', async () => {
  controller.begin();
  controller.pull(100);
  void controller.release(() => sleep(3000));
  await clock.pass(2900);
  expect([controller.isLoading, controller.pullOffset]).toEqual([true, 100]);
  controller.dismissActivePull();
  expect(controller.isLoading).toBe(true);
  // Settling, refreshing, completing and finalizing take at most 200 + 3000 + 500 + 100 = 3800 ms,
  // and 3900 have passed by then.
  await clock.pass(1000);
  expect(states.join(' ')).toBe('dragging armed settling loading complete finalizing idle');
  expect(controller.pullOffset).toBe(0);
});

it.each([
  ['let go too early', () => void controller.release(() => Promise.reject(new Error('It refreshed')))],
  ['dismissed by the page', () => controller.dismissActivePull()],
])('goes back when it is %s, the faster the shorter it was', async (_, end) => {
  controller.begin();
  controller.pull(120);
  // Leaves 0.6 of a pull, so the way back takes 0.6 * 500 = 300 ms: still under way at 270, done
  // at 320.
  controller.pull(-60);
  end();
  await clock.pass(270);
  expect(controller.state).toBe('canceling');
  await clock.pass(50);
  expect(states.join(' ')).toBe('dragging armed dragging canceling idle');
});

it('goes out only so far, and tells how much further it was pushed back than pulled', () => {
  controller.begin();
  expect(controller.pull(400)).toBe(0);
  expect(controller.pullOffset).toBe(150);
  // The 250 pixels beyond the limit are forgotten, so the way back starts at 150, and 30 of the
  // 180 are left over.
  expect(controller.pull(-180)).toBeCloseTo(-30);
  expect(controller.pullOffset).toBe(0);
});

it('passes on why a refresh failed, and folds away all the same', async () => {
  controller.begin();
  controller.pull(100);
  const end = controller.release(() => Promise.reject(new Error('No network')));
  // The expectation is attached before the clock moves, so the rejection finds a handler when it
  // comes.
  const told = expect(end).rejects.toThrow('No network');
  await clock.pass(2000);
  await told;
  expect([controller.state, controller.pullOffset]).toEqual(['idle', 0]);
});

it('starts no pull while the page forbids it', async () => {
  controller.disableRefresh();
  expect(controller.begin()).toBe(false);
  controller.enableRefresh();
  expect(controller.begin()).toBe(true);
  // Only `begin` asks whether pulls are allowed, so this one goes on.
  controller.disableRefresh();
  controller.pull(50);
  expect(controller.pullOffset).toBe(50);
});
