/*
 * Checks the limits of a quantity and the reading of typed text as plain functions, without
 * drawing a stepper.
 */
import { expect, it } from 'vitest';
import { digitsOf, effectiveMaxQty, effectiveMinQty, typedQty } from './quantity';

it.each([
  [-3, 1],
  [0, 1],
  [1, 1],
  [998, 998],
  [5000, 999],
])('takes a maximum of %i for %i', (max, effective) => expect(effectiveMaxQty(max)).toBe(effective));

it.each([
  [-1, 0],
  [0, 0],
  [2, 2],
])('takes a minimum of %i for %i', (min, effective) => expect(effectiveMinQty(min)).toBe(effective));

// Sign and point are dropped, not understood: -1.5 becomes 15.
it.each([
  ['０3', '03'],
  ['-1.5件', '15'],
  ['二', ''],
])('finds the digits of %s', (text, digits) => expect(digitsOf(text)).toBe(digits));

// Empty text and 0 fall back to the old 7, which is itself brought into range: with a maximum of 5
// it gives 5.
it.each([
  ['０３', 10, 3],
  ['1500', 5000, 999],
  ['12', 10, 10],
  ['', 10, 7],
  ['0', 10, 7],
  ['1', 10, 1],
  ['', 5, 5],
])('reads "%s" with a maximum of %i, in place of 7, as %i', (text, max, qty) => {
  expect(typedQty(text, 7, max)).toBe(qty);
});
