/*
 * Checks the masking of mobile numbers, of numbers masked already and of texts too short to mask.
 */
import { expect, test } from 'vitest';
import { maskMobile } from './mask-mobile';

test.each([
  [' 138 0013 8000 ', '138****8000'],
  ['+86-138-0013-8000', '861****8000'],
  ['138****8000', '138****8000'],
  ['1 23-45', '123-45'],
  ['1234567', '123****4567'],
  ['  ', ''],
])('%j is shown as %j', (text, masked) => {
  // A country code isn't removed: +86-138-0013-8000 has thirteen digits, of which the first three
  // are 861.
  expect(maskMobile(text)).toBe(masked);
});
