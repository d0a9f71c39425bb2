/*
 * Runs Steps on a test clock without React, and checks where the drawn stretch comes to rest and
 * in how few steps.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Steps, type Stretch } from './use-drawn-stretch';

const clock = testClock();

it.each([
  ['goes where the reader is', 9000, { top: 4000, bottom: 6400 }],
  ['ends with its list', 4800, { top: 4000, bottom: 4800 }],
  ['comes to rest where a list ends far above', 2000, { top: 2000, bottom: 2000 }],
])('%s, step by step', async (_, length, end) => {
  const drawn: Stretch[] = [];
  // Each step is reported drawn at once; until that is said, Steps holds back the next.
  const steps = new Steps({ top: 0, bottom: 800 }, (next) => {
    drawn.push(next);
    steps.isDrawn(next);
  });
  steps.reachTo(length);
  steps.goTo({ top: 4000, bottom: 6400 });
  await clock.pass(5000);
  expect(drawn.at(-1)).toEqual(end);
  expect(drawn.length).toBeLessThan(10);
});
