/*
 * Feeds a drag one move at a time and collects the values it asks for. As the switch's caller
 * would, the loop takes over each wanted value, unless the row says it refuses.
 */
import { expect, it } from 'vitest';
import { SwitchDrag } from './switch-drag';

// Moves add up until they reach 8 pixels: 4 - 7 + 6 is 3, so nothing is asked. After an answer the
// sum starts again at 0, so -2 and 1 following 20 come only to -1.
it.each([
  ['a trembling finger asks for nothing', true, false, [4, -7, 6], []],
  ['to the right turns it on, once', true, false, [10, 10, 20], [true]],
  ['to the left turns it off, once', true, true, [-10, -10, -20], [false]],
  ['where it stands already it asks for nothing', true, true, [20, 20], []],
  ['what the caller refuses is asked for once', false, false, [20, -20, 20, -20], [true]],
  ['turning back takes it back', true, false, [20, -20], [true, false]],
  ['trembling at the end takes nothing back', true, false, [20, -2, 1], [true]],
])('%s', (_, accepts, initial, moves, expected) => {
  const drag = new SwitchDrag();
  const asked: boolean[] = [];
  let value = initial;
  for (const x of moves) {
    const wanted = drag.moveBy(x, value);
    if (wanted === null) continue;
    asked.push(wanted);
    if (accepts) value = wanted;
  }
  expect(asked).toEqual(expected);
});
