/*
 * Checks the input formatters through texts in which bars mark the caret or the selection. `field`
 * turns such a text into an editing value, and `leaves` runs a formatter on the values before and
 * after an edit, so each row tests the resulting text and the caret together.
 */
import { describe, expect, it } from 'vitest';
import { allowCharacters, type InputFormatter, limitCharacters, limitLength } from './input-formatters';
import type { TextEditingValue } from './text-editing-controller';

/** "ab|cd" has the caret in the middle, "a|bc|d" has two characters selected. */
function field(text: string): TextEditingValue {
  // One bar leaves `after` undefined and gives a caret; two bars give a selection. With no bar the
  // caret stands at the end.
  const [before = '', selected = '', after] = text.split('|');
  return after === undefined
    ? { text: before + selected, selection: { start: before.length, end: before.length } }
    : {
        text: before + selected + after,
        selection: { start: before.length, end: before.length + selected.length },
      };
}

type Row = [what: string, before: string, after: string, left: string];

function leaves(format: InputFormatter, rows: Row[]) {
  it.each(rows)('%s', (_, before, after, left) => {
    expect(format(field(before), field(after))).toEqual(field(left));
  });
}

// In "ab一二三|c" the head "ab" and the tail "c" take 3 of 5 units, so two of the three new
// characters stay.
describe('at most 5', () => {
  leaves(limitLength(5), [
    ['what fits stays', 'abcd|', 'abcde|', 'abcde|'],
    ['a sixth character is refused', 'abcde|', 'abcdef|', 'abcde|'],
    ['also in the middle, where nothing else may go', 'ab|cde', 'abx|cde', 'ab|cde'],
    ['of several new ones the first stay', 'ab|c', 'ab一二三|c', 'ab一二|c'],
    ['what was selected makes room', 'a|bcd|e', 'a一二三四|e', 'a一二三|e'],
    ['a pair of units is whole or not there', 'abcd|', 'abcd😀|', 'abcd|'],
    ['so is an emoji joined of several', '|', '👍👨‍👩‍👧|', '👍|'],
    ['a longer text can become shorter', 'abcdefgh|', 'abcdefg|', 'abcdefg|'],
    ['but not longer', 'abcdefgh|', 'abcdefghi|', 'abcdefgh|'],
    ['a word that a keyboard completes', 'hi wo|', 'hi world|', 'hi wo|'],
  ]);
});

describe('at most 5 as a reader counts', () => {
  leaves(limitCharacters(5), [
    ['an emoji joined of several is one', 'abcd|', 'abcd👨‍👩‍👧|', 'abcd👨‍👩‍👧|'],
    ['of several new ones the first stay', 'ab|👨‍👩‍👧', 'ab一二三|👨‍👩‍👧', 'ab一二|👨‍👩‍👧'],
  ]);
});

// Selection ends are counted in kept characters: before them "a1|b2|c" keeps "1" and "12", so the
// selection runs from 1 to 2.
describe('digits only', () => {
  leaves(allowCharacters(/[0-9]/), [
    ['a letter leaves the caret where it was', '12|3', '12a|3', '12|3'],
    ['a pasted text leaves its digits', '1|', '1a2😀3|', '123|'],
    ['a selection keeps to its characters', '', 'a1|b2|c', '1|2|'],
  ]);
});
