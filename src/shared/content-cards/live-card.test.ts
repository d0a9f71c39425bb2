/*
 * Checks that whole numbers are shortened or trimmed, while other text stays untouched.
 */
import { expect, it } from 'vitest';
import { formatViewCount } from './live-card';

it.each([
  ['12345', '1.23万'],
  [' 42 ', '42'],
  ['abc', 'abc'],
  [' 1.5k', ' 1.5k'],
  ['', ''],
])('%j viewers are shown as %j', (text, shown) => {
  expect(formatViewCount(text)).toBe(shown);
});
