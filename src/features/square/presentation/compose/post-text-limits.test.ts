/*
 * Checks title limiting by running the formatter on an edit's state before and after, counting how
 * often the notice is given, and checks how title and description are joined.
 */
import { expect, it, vi } from 'vitest';
import { withCaret } from '@/uikit/form/input/text-editing-controller';
import { limitTitle, postContentOf } from './post-text-limits';

const letters = (count: number) => 'x'.repeat(count);

// The emoji counts as two, so 19 letters and it make 21; a cut at 20 would split it, and 19
// letters are kept.
it.each([
  ['exactly as long as it may be', letters(19), letters(20), letters(20), 0],
  ['pasted too long: its start stays', '', letters(25), letters(20), 1],
  ['full: nothing more goes in', letters(20), `${letters(10)}y${letters(10)}`, letters(20), 1],
  ['an emoji is never halved', letters(19), `${letters(19)}😀`, letters(19), 1],
])('a title, %s', (_, before, after, kept, notices) => {
  const notice = vi.fn();
  const settled = limitTitle(notice)(withCaret(before, before.length), withCaret(after, after.length));
  expect([settled.text, notice.mock.calls.length]).toEqual([kept, notices]);
});

it('makes one text of title and description', () => {
  expect(postContentOf('A ', '\n B \n')).toBe('A\n\nB');
  expect(postContentOf(' ', ' B')).toBe('B');
});
