/*
 * Checks which digits an edit leaves in the cells, and where the caret comes to stand.
 */
import { expect, it } from 'vitest';
import { withCaret } from '../input/text-editing-controller';
import { caretInCells, digitsForCells } from './digits-for-cells';

it.each([
  ['', '12a3456', 4, '1234'],
  ['', '12-3 45 6789', 6, '123456'],
  ['12', '1234', 4, '1234'],
  ['123', '123', 4, '123'],
  ['1234', '12349', 4, '1234'],
  // A code that is pasted behind a mistyped beginning.
  ['98', '981234', 4, '1234'],
  ['1', '', 4, ''],
])('%j, edited to %j, leaves in %i cells %j', (before, after, length, left) => {
  // Both carets are at the end, so what was written is whatever follows the old text's length:
  // '1234' after '98' fills all 4 cells and replaces it.
  const edited = digitsForCells(withCaret(before, before.length), withCaret(after, after.length), length);
  expect(edited.text).toBe(left);
});

// Behind a full code the caret falls back to the last cell, 3 to 4.
it.each([
  ['1234', 1, false, [4, 4]],
  ['12', 0, true, [0, 1]],
  ['12', 2, true, [2, 2]],
  ['1234', 4, true, [3, 4]],
] as const)(
  'in %j a caret at %i, where digits can be typed over: %j, stands at %j',
  (text, at, over, [start, end]) => {
    expect(caretInCells(withCaret(text, at), 4, over)).toEqual({ start, end });
  },
);
