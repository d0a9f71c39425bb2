/*
 * Compares a deadline by duration with one by the phone's clock while that clock is set back.
 */
import { expect, it } from 'vitest';
import { Deadline } from './deadline';
import { testClock } from './test-clock';

const clock = testClock();

it('comes no later for a clock that has been set back, unless the clock is what counts', async () => {
  const ends = [Deadline.in(5000), Deadline.at(clock.now() + 5000)];
  const left = () => ends.map((end) => end.left);
  await clock.pass(2000);
  expect(left()).toEqual([3000, 3000]);
  clock.setBack(3_600_000);
  // The first keeps the smaller of 3000 and 3,603,000; the second follows the clock.
  expect(left()).toEqual([3000, 3_603_000]);
  await clock.pass(3000);
  expect(left()).toEqual([0, 3_600_000]);
  clock.setBack(1000);
  expect(ends[0]?.isOver).toBe(true);
});
