/*
 * Checks how a countdown is written and when it has to be drawn again.
 */
import { expect, it } from 'vitest';
import { formatTimeLeft, untilNextText } from './use-time-left';

it.each([
  [3_723_900, '01:02:03'],
  [93_909_000, '26:05:09'],
  [999, '00:00:00'],
  [360_000_000, '100:00:00'],
])('%i ms are %s', (ms, text) => expect(formatTimeLeft(ms)).toBe(text));

// From 5001 the wait is 1 + 20 ms, which leaves 4980; 5 ms early or late is 4985 or 4975, and both
// read 00:00:04.
it.each([5000, 5001, 5999])('two countdowns that are at %i ms agree on what comes next', (left) => {
  const texts = [-5, 5].map((haste) => formatTimeLeft(left - untilNextText(left) + haste));
  expect(texts).toEqual(['00:00:04', '00:00:04']);
});
