/*
 * Checks what an amount field keeps, which fault an amount has, and how much can be taken out at
 * once.
 */
import { expect, it } from 'vitest';
import { amountFault, amountIn, withdrawable } from './withdraw-amount';

it.each([
  ['100.12345', '100.1234'],
  ['.5', '.5'],
  ['1.2.3', '1.2'],
  ['12元', '12'],
])('of "%s" a field keeps "%s"', (text, kept) => expect(amountIn(text)).toBe(kept));

const limits = { least: 100, most: 300, available: 500 };

// The limits themselves are allowed, and one ten-thousandth beyond them isn't: 300.0001 is
// 3,000,001 units against 3,000,000. With 500 available it breaks only `most`, while 123.46 is
// more than there is and gets the other message.
it.each([
  ['', limits, 'Please enter withdrawal amount'],
  ['.', limits, 'Please enter withdrawal amount'],
  ['99.9999', limits, 'Withdrawal must be at least 100 CNY'],
  ['100', limits, null],
  ['300', limits, null],
  ['300.0001', limits, 'Amount cannot exceed 300'],
  ['123.46', { ...limits, available: 123.45 }, 'Amount cannot exceed available balance of 123.45 CNY'],
  // Their sum is a little more than 0.3.
  ['0.3', { least: 0.1 + 0.2, most: null, available: 1 }, null],
] as const)('"%s" of %j: %s', (text, of, fault) => expect(amountFault(text, of)).toBe(fault));

it('never offers more than there is, nor less than nothing', () => {
  expect(withdrawable(limits)).toBe(300);
  expect(withdrawable({ ...limits, available: -3 })).toBe(0);
});
