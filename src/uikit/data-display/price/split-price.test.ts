/*
 * Checks rounding, sign and the limits on decimals.
 */
import { expect, it } from 'vitest';
import { splitPrice } from './split-price';

// For 9.996, 900 + round(99.6) makes 1000 hundredths, so the carry reaches the whole: 10 and .00.
it.each([
  [1234.5, 2, '1234', '.50'],
  [19.9, 2, '19', '.90'],
  [12, 0, '12', ''],
  [0, 2, '0', '.00'],
  [-3, 2, '-3', '.00'],
  [-0.5, 2, '-0', '.50'],
  [0.125, 2, '0', '.13'],
  [2.5, 0, '3', ''],
  [9.996, 2, '10', '.00'],
  [0.05, 1, '0', '.1'],
  [1.5, 5, '1', '.50'],
  [1.5, -1, '2', ''],
])('splits %f with %i decimals into %s and %s', (amount, decimals, whole, rest) => {
  expect(splitPrice(amount, decimals)).toEqual([whole, rest]);
});
