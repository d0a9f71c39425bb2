/*
 * Runs the ingress scheduler on a test clock, with `performance.now` held at 0, and watches the
 * order in which tasks run. Each task only writes down its own priority, so `ran` is the order
 * itself. The tests cover the turns, what is dropped, the way past a waiting row, failing tasks
 * and the end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type LiveImIngressPriority, LiveImIngressScheduler } from './live-im-ingress-scheduler';

const clock = testClock();
beforeEach(() => {
  // No task of this test takes any time.
  vi.spyOn(performance, 'now').mockReturnValue(0);
});
afterEach(() => {
  vi.restoreAllMocks();
});

function open() {
  const ingress = new LiveImIngressScheduler();
  const ran: string[] = [];
  const add = (priority: LiveImIngressPriority, times = 1) => {
    for (let at = 0; at < times; at++) ingress.add(priority, () => ran.push(priority));
  };
  return { ingress, ran, add };
}

test('takes turns, and drops only what others say', async () => {
  const { ingress, ran, add } = open();
  add('chat', 300);
  add('reliable', 300);
  add('control', 20);
  // Of the 300 chat tasks the oldest 44 have been dropped; the 300 reliable ones are all kept.
  expect(ingress.pendingCount).toBe(256 + 300 + 20);
  while (ran.length === 0) await clock.pass(20);
  // One full round is 16 + 12 + 4 = 32 tasks. The last 4 control tasks wait for the next round.
  const runs = ran.slice(0, 32).join(' ');
  expect(runs).toBe(
    [...Array(16).fill('control'), ...Array(12).fill('reliable'), ...Array(4).fill('chat')].join(' '),
  );
  await clock.pass(5000);
  expect(ran).toHaveLength(576);
});

test('lets what is urgent in before the rest of a long row of texts', async () => {
  const { ran, add } = open();
  add('chat', 40);
  while (ran.length === 0) await clock.pass(20);
  // Chat tasks are still waiting here, so index `before` is the very next task to run.
  const before = ran.length;
  add('control');
  await clock.pass(100);
  expect(ran[before]).toBe('control');
});

test('a task that fails stops no other, and none runs after the end', async () => {
  const { ingress, ran, add } = open();
  ingress.add('control', () => {
    throw new Error('broken');
  });
  add('control');
  await clock.pass(100);
  expect(ran).toEqual(['control']);
  add('chat');
  // The chat task added just before is still waiting and is thrown away; the one added afterwards
  // is not taken at all.
  ingress.dispose();
  add('chat');
  await clock.pass(100);
  expect(ran).toEqual(['control']);
});
