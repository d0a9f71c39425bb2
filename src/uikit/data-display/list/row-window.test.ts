/*
 * Checks which blocks a stretch covers and the room left around them, from expected and from
 * measured heights.
 */
import { expect, it } from 'vitest';
import { BlockHeights } from './row-window';

it('draws what is seen, and leaves the room of the rest', () => {
  const heights = new BlockHeights(400);
  expect(heights.windowOf(10, 1000, 1800)).toEqual({ first: 2, end: 5, before: 800, after: 2000 });
  // What was measured counts; what was not is taken to be as high as that on average.
  heights.set(0, 1200);
  heights.set(1, 400);
  // The two measured average 800: block 0 now reaches 1200, past the top, and seven unseen blocks
  // leave 5600.
  expect(heights.windowOf(10, 1000, 1800)).toEqual({ first: 0, end: 3, before: 0, after: 5600 });
  // Measuring a block again replaces its height, so the average falls back to 400.
  heights.set(0, 400);
  expect(heights.windowOf(10, 1000, 1800)).toEqual({ first: 2, end: 5, before: 800, after: 2000 });
});

it.each([
  ['above its start', -900, -500, { first: 0, end: 1 }],
  ['below its end', 5000, 5400, { first: 9, end: 10 }],
])('never draws nothing: %s', (_, top, bottom, drawn) => {
  expect(new BlockHeights(400).windowOf(10, top, bottom)).toMatchObject(drawn);
});

it.each([
  [72, 3],
  [220, 1],
  [1500, 1],
])('has blocks of low rows, and high ones alone: %i', (height, rows) => {
  expect(new BlockHeights(height).rowsInBlock).toBe(rows);
});
