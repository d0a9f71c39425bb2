/*
 * Covers five characters, longer names, blanks around them, and joined emoji counted as one.
 */
import { expect, it } from 'vitest';
import { middleEllipsizeNickname } from './middle-ellipsize-nickname';

it.each([
  ['abcde', 'abcde'],
  [' abcdef ', 'ab...ef'],
  ['夏👨‍👩‍👧天的风吹过🍬', '夏👨‍👩‍👧...过🍬'],
])('%j is shown as %j', (name, shown) => {
  expect(middleEllipsizeNickname(name)).toBe(shown);
});
