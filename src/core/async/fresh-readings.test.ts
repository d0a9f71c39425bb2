/*
 * Checks how many readings are made for many callers, when they begin, and which answer each
 * caller gets.
 */
import { expect, it } from 'vitest';
import { freshReadings } from './fresh-readings';
import { sleep } from './sleep';
import { testClock } from './test-clock';

const clock = testClock();

it('reads once more after the one under way, and never misses the last change', async () => {
  const start = clock.now();
  const begun: number[] = [];
  let truth = 'live';
  const ask = freshReadings(async () => {
    begun.push(clock.now() - start);
    const answer = truth;
    await sleep(100);
    return answer;
  });
  const heard: string[] = [];
  const hear = (text: string) => heard.push(text);
  void ask().then(hear);
  await clock.pass(50);
  truth = 'paused';
  // All ten share the reading that begins at 100, after the one under way.
  for (let n = 0; n < 10; n++) void ask().then(hear);
  await clock.pass(100);
  expect(begun).toEqual([0, 100]);
  truth = 'ended';
  void ask().then(hear);
  await clock.pass(100);
  expect(heard).toEqual(['live', ...Array(10).fill('paused')]);
  // The third reading in a row rests from 200 to 2200 and answers at 2300; the clock now reaches
  // 2350.
  await clock.pass(2100);
  expect([begun, heard.at(-1), clock.waiting]).toEqual([[0, 100, 2200], 'ended', 0]);
});
