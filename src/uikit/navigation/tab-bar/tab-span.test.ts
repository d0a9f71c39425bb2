/*
 * Checks the two steps that place the indicator, as plain sums without a page: which tabs a
 * position lies between, and how the span is drawn out on the way.
 */
import { expect, it } from 'vitest';
import { passageOf, stretched } from './tab-span';

const rest = { index: 1, previousIndex: 0, isIndexChanging: false };

it.each([
  ['at rest', { ...rest, position: 1 }, { from: 1, to: 1, gone: 0 }],
  ['dragged onwards', { ...rest, position: 1.25 }, { from: 1, to: 2, gone: 0.25 }],
  ['dragged back', { ...rest, position: 0.75 }, { from: 1, to: 0, gone: 0.25 }],
  [
    'tapped far away, in one stretch',
    { position: 1.5, previousIndex: 0, index: 3, isIndexChanging: true },
    { from: 0, to: 3, gone: 0.5 },
  ],
  ['past the last', { ...rest, position: 3.4 }, { from: 3, to: 3, gone: 0 }],
])('knows between which tabs it is: %s', (_, selection, passage) => {
  // With four tabs the last index is 3, so 3.4 is held there and counts as rest.
  expect(passageOf(selection, 4)).toEqual(passage);
});

it('stretches with its leading edge first, both ways', () => {
  const [a, b] = [
    { left: 0, right: 40 },
    { left: 100, right: 140 },
  ];
  // Halfway the angle is 45°: the right edge has gone 0.707 of 100 pixels, the left one 0.293.
  const onwards = stretched(a, b, 0.5);
  expect([onwards.left, onwards.right]).toEqual([expect.closeTo(29.29, 1), expect.closeTo(110.71, 1)]);
  const back = stretched(b, a, 0.5);
  expect([back.left, back.right]).toEqual([expect.closeTo(29.29, 1), expect.closeTo(110.71, 1)]);
});
