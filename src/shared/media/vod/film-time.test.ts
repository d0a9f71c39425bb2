/*
 * Checks the clock text at its edges, such as dropped milliseconds and the last second before
 * hours show.
 */
import { expect, it } from 'vitest';
import { filmTime } from './film-time';

it.each([
  [0, '00:00'],
  [307_999, '05:07'],
  [3_599_000, '59:59'],
  [11_045_000, '3:04:05'],
])('%i ms is %s', (ms, shown) => {
  expect(filmTime(ms)).toBe(shown);
});
