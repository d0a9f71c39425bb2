/*
 * Checks the units and the rounding on both sides of each limit.
 */
import { expect, test } from 'vitest';
import { formatReadableCount } from './format-readable-count';

test.each([
  [0, '0'],
  [9_999, '9999'],
  [10_000, '1万'],
  [12_000, '1.2万'],
  [15_555, '1.56万'],
  [99_999, '10万'],
  [123_456, '12万'],
  [99_999_999, '9999万'],
  [100_000_000, '1亿'],
  [150_000_000, '1.5亿'],
  [-20_000, '-2万'],
])('%d is %s', (count, text) => {
  // Below 100,000 the count is rounded, so 99,999 gives 10万; from there to 亿 it is cut, so
  // 99,999,999 stays 9999万.
  expect(formatReadableCount(count)).toBe(text);
});
