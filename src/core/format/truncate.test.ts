/*
 * Checks both ways of shortening with emoji at the cut.
 */
import { expect, it } from 'vitest';
import { shortened, truncateEnd } from './truncate';

it.each([
  ['一二三四五六七八九十', '一二三四五六七八九十', '一二三…'],
  ['一二💪四五六七八九十💪', '一二💪四五六七八九十...', '一二…'],
  ['👩‍👩‍👧‍👧一二三', '👩‍👩‍👧‍👧一二三', '…'],
])('shortens %s to %s and %s, and cuts no character', (text, end, passedOn) => {
  // `truncateEnd` counts ten whole characters, but `shortened` counts as `length` does: behind 一二
  // only one unit of three is left, and 💪 needs two.
  expect([truncateEnd(text), shortened(text, 3)]).toEqual([end, passedOn]);
});
