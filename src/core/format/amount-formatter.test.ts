/*
 * Checks both ways of writing an amount, above all at rounding limits and around zero.
 */
import { expect, test } from 'vitest';
import { AmountFormatter } from './amount-formatter';

test.each([
  [12, '12'],
  [12.5, '12.5'],
  [0.1 + 0.2, '0.3'],
  [0.0001, '0.0001'],
  [0.00005, '0.0001'],
  [0.00004, '0'],
  [-0.00004, '0'],
  [-0, '0'],
  [-3.25, '-3.25'],
  [2.00001, '2'],
  [1234567.8912, '1234567.8912'],
])('%d yuan is %s', (amount, text) => {
  // 0.00005 becomes 0.5 ten-thousandths and rounds up to 0.0001; -0.00004 rounds to 0 and loses
  // its sign.
  expect(AmountFormatter.payAmountYuan(amount)).toBe(text);
});

test.each([
  [999, '999'],
  [1234567.9, '1,234,567'],
  [-1234.9, '-1,234'],
  [-123, '-123'],
  [-0.5, '0'],
])('the whole of %d is %s', (amount, text) => {
  // The minus isn't counted as a digit, so -123 gets no comma behind it.
  expect(AmountFormatter.amount(amount)).toBe(text);
});
