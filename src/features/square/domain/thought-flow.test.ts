/*
 * Runs edits through `flow` with a card size given in characters, so no layout is measured. The
 * cases cover where text and caret end up, and what is reported as lost.
 */
import { expect, it } from 'vitest';
import { graphemesOf } from './community-text-image-input';
import { type Edit, flow, joinedText, MOST_CARDS, type Split } from './thought-flow';

/** A card that takes so many characters, whatever their width. */
const taking =
  (most: number): Split =>
  (text) => {
    // The head is cut by characters but the rest by UTF-16 units, which fits because the head is
    // an unchanged beginning of the text.
    const head = graphemesOf(text).slice(0, most).join('');
    return [head, text.slice(head.length)];
  };
const edit = (texts: string[], card: number, caret: number, written: string, isPaste = false): Edit => ({
  texts,
  place: { card, caret },
  written,
  isPaste,
});

it.each<[what: string, edit: Edit, texts: string[], place: [number, number]]>([
  ['stays on its card while it fits', edit(['ab', 'x'], 0, 3, 'abc'), ['abc', 'x'], [0, 3]],
  ['takes the caret along past the end', edit(['abc'], 0, 4, 'abcd'), ['abc', 'd'], [1, 1]],
  ['goes before what the next card has', edit(['abc', 'xyz'], 0, 4, 'abcd'), ['abc', 'dxy', 'z'], [1, 1]],
  ['leaves the caret in the middle', edit(['abc'], 0, 1, '1abc'), ['1ab', 'c'], [0, 1]],
  ['leaves the caret where it was pasted', edit([''], 0, 7, '1234567', true), ['123', '456', '7'], [0, 3]],
  ['never flows back', edit(['abc', 'xyz'], 0, 0, ''), ['', 'xyz'], [0, 0]],
  ['is cut between characters only', edit(['ab'], 0, 13, 'ab👨‍👩‍👧😀'), ['ab👨‍👩‍👧', '😀'], [1, 2]],
])('the text %s', (_, edit, texts, [card, caret]) => {
  expect(flow(edit, taking(3))).toEqual({ texts, place: { card, caret }, losses: new Set() });
});

it('loses what goes beyond the last card, and says so', () => {
  // Eighteen cards of three plus 17 line breaks make 71 characters, so only the number of cards
  // can cause a loss.
  const full = Array.from({ length: MOST_CARDS }, () => 'abc');
  const { texts, place, losses } = flow(edit(full, 17, 4, 'abcd'), taking(3));
  expect([texts, place, [...losses]]).toEqual([full, { card: 17, caret: 3 }, ['cards']]);
});

it('never holds more than 500 characters, line breaks between cards included', () => {
  // 180 + 180 + 138 characters and two line breaks are exactly 500, so the added x pushes one
  // character out.
  const texts = ['字'.repeat(180), '字'.repeat(180), '字'.repeat(138)];
  const { texts: flowed, losses } = flow(edit(texts, 0, 1, `x${texts[0]}`), taking(180));
  expect([graphemesOf(joinedText(flowed)).length, [...losses]]).toEqual([500, ['length']]);
  const pasted = flow(edit([''], 0, 9999, '😀'.repeat(9999), true), taking(180));
  // `toHaveLength` counts UTF-16 units: 498 emojis of two each, plus two line breaks.
  expect(joinedText(pasted.texts)).toHaveLength(2 * 498 + 2);
});
