import { expect, it } from 'vitest';
import { BlockHeights, ROWS_IN_BLOCK } from './row-window';

it('draws what is seen, and leaves the room of the rest', () => {
  const heights = new BlockHeights(100 / ROWS_IN_BLOCK);
  expect(heights.windowOf(10, 250, 450)).toEqual({ first: 2, end: 5, before: 200, after: 500 });
  // What was measured counts; what was not is taken to be as high as that on average.
  heights.set(0, 300);
  heights.set(1, 100);
  expect(heights.windowOf(10, 250, 450)).toEqual({ first: 0, end: 3, before: 0, after: 1400 });
  heights.set(0, 100);
  expect(heights.windowOf(10, 250, 450)).toEqual({ first: 2, end: 5, before: 200, after: 500 });
});

it.each([
  ['above its start', -900, -500, { first: 0, end: 1 }],
  ['below its end', 5000, 5400, { first: 9, end: 10 }],
])('never draws nothing: %s', (_, top, bottom, drawn) => {
  expect(new BlockHeights(100 / ROWS_IN_BLOCK).windowOf(10, top, bottom)).toMatchObject(drawn);
});
