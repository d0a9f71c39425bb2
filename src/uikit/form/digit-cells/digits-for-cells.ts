import { type TextEditingValue, type TextSelection, withCaret } from '../input/text-editing-controller';

const digitsOf = (text: string) => text.replace(/[^0-9]/g, '');

/** What an edit leaves in `length` cells: the first digits of it. A whole code that is pasted takes the place of all. */
export function digitsForCells(
  before: TextEditingValue,
  after: TextEditingValue,
  length: number,
): TextEditingValue {
  const { text, selection } = after;
  const written = digitsOf(text.slice(before.selection.start, selection.end));
  const kept = written.length >= length ? written : digitsOf(text);
  const caret = digitsOf(text.slice(0, selection.end)).length;
  return withCaret(kept.slice(0, length), Math.min(caret, length));
}

/** Where the caret may stand: behind the last digit, or, where digits can be typed over, on one of them. */
export function caretInCells(
  { text, selection }: TextEditingValue,
  length: number,
  canTypeOver: boolean,
): TextSelection {
  const { start, end } = selection;
  if (!canTypeOver) return { start: text.length, end: text.length };
  if (start !== end) return selection;
  const cell = Math.min(start, length - 1);
  return { start: cell, end: Math.min(cell + 1, text.length) };
}
