/*
 * Checks with plain numbers where a sheet comes to rest, once dragged by its header, where only
 * the snaps count, and once by its content, where `min` and `max` count too.
 */
import { expect, it } from 'vitest';
import { nearestSize, thrownSize } from './sheet-sizes';

const sizes = { min: 0.45, max: 0.92, snaps: [0.8, 0.92] };

it.each([
  [0.9, 0.92],
  [0.84, 0.8],
  [0.5, 0.8],
])('dragged by its header to %d it goes to %d', (size, rest) => {
  expect(nearestSize(size, sizes.snaps)).toBe(rest);
});

// Both lie exactly 0.25 away; `nearestSize` replaces its best only by a strictly nearer snap.
it('goes to the smaller of two sizes that are as near', () => {
  expect(nearestSize(0.5, [0.25, 0.75])).toBe(0.25);
});

it.each([
  ['at rest, near the middle', 0.78, 0, 0.8],
  ['at rest, far down', 0.55, 0, 0.45],
  ['thrown up', 0.6, 1, 0.8],
  ['thrown down', 0.79, -1, 0.45],
  ['thrown down from above', 0.9, -1, 0.8],
])('dragged by its content and let go %s', (_, size, speed, rest) => {
  expect(thrownSize(size, speed, sizes)).toBe(rest);
});
