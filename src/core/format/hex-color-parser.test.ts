/*
 * Checks that a leading alpha moves to the end, a missing one becomes FF, and anything else gives
 * the fallback.
 */
import { expect, test } from 'vitest';
import { HexColorParser } from './hex-color-parser';

test.each([
  ['#80FF0000', '#FF000080'],
  [' 12ab34 ', '#12ab34FF'],
  ['#123', 'plain'],
  ['GGHHII', 'plain'],
  ['#FF0000;x', 'plain'],
  [null, 'plain'],
])('%j is %s', (text, colour) => {
  expect(HexColorParser.parse(text, 'plain')).toBe(colour);
});
