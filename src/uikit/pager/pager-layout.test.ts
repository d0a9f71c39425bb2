/*
 * Checks the pager's arithmetic with plain numbers, without a DOM or a clock. Tables feed
 * positions, speeds and shapes to the layout functions and compare the page or place that comes
 * out. `four` stops at both ends while `round` runs on, so the same position can give different
 * results.
 */
import { expect, it } from 'vitest';
import { draggedTo, leapOf, pagesAtRest, pagesInSight, placeOf, settledAt } from './pager-layout';

const four = { count: 4 };
const round = { count: 4, loop: true };

it.each([
  ['the nearest page, let go at rest', 1.4, 0, four, 1],
  ['the next one, thrown', 1.1, 0.5, four, 2],
  ['the one before, thrown back', 1.9, -0.5, four, 1],
  ['the last one, thrown past it', 3.1, 5, four, 3],
  ['the first one again, in a loop', 3.6, 0, round, 4],
  ['the one before the first, without end', -0.6, 0, {}, -1],
])('comes to rest at %s', (_, position, speed, shape, index) => {
  // A loop's index isn't folded back: 3.6 rests at 4 and not at 0, so the pages go on forwards.
  expect(settledAt(position, speed, shape)).toBe(index);
});

it('follows a finger unwillingly past the last page', () => {
  expect([draggedTo(2.5, four), draggedTo(-1, four), draggedTo(4, round)]).toEqual([2.5, -0.35, 4]);
});

it.each([
  ['its neighbour waits at the right', 1, 0.5, four, 0.5],
  ['nobody sees the one after that', 2, 0.5, four, null],
  ['the first follows the last in a loop', 0, 3.25, round, 0.75],
  ['it looks out at the edge of a narrower one', 1, 0, { count: 4, pageFraction: 0.8 }, 1],
])('places a page: %s', (_, page, position, shape, place) => {
  // At full width a place must stay below 1. With a fraction of 0.8 the limit is (1 / 0.8 + 1) / 2
  // = 1.125, so a page at 1 still shows.
  expect(placeOf(page, position, shape, null)).toBe(place);
});

it('shows only two pages on a far jump', () => {
  const leap = leapOf({ isIndexChanging: true, previousIndex: 0, index: 3 });
  expect(pagesInSight(1.5, four, leap)).toEqual([0, 3]);
  // 1.5 is half of the way from 0 to 3, so the two pages lie half a width to either side.
  expect([0, 1, 2, 3].map((page) => placeOf(page, 1.5, four, leap))).toEqual([-0.5, null, null, 0.5]);
  expect(leapOf({ isIndexChanging: true, previousIndex: 2, index: 3 })).toBeNull();
});

it.each([
  ['only neighbours stay', [0, 1, 2, 3], 3, four, [2, 3]],
  ['all stay', [0, 1, 2, 3], 3, { ...four, keepPages: true }, [0, 1, 2, 3]],
  ['neighbours are built ahead, round the corner too', [0], 0, { ...round, ahead: 1 }, [0, 1, 3]],
  ['pages that are gone go', [0, 3], 0, { count: 2, keepPages: true }, [0]],
])('keeps pages at rest: %s', (_, built, index, options, pages) => {
  expect(pagesAtRest(built, index, options)).toEqual(pages);
});
