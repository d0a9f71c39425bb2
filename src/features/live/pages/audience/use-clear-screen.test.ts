/*
 * Checks by plain numbers where a released finger's push comes to rest and how long the way there
 * takes, without rendering anything.
 */
import { expect, it } from 'vitest';
import { restOf, timeTo } from './use-clear-screen';

it.each([
  [183, 79, 0],
  [188, 0, 375],
  [10, 80, 375],
  [370, -80, 0],
])('lets go at %i with %i pixels a second for %i', (offset, speed, rest) => {
  expect(restOf(offset, speed, 375)).toBe(rest);
});

it('comes to rest in a time that can be seen and needn’t be waited for', () => {
  expect([timeTo(375, 0), timeTo(1, 3000), timeTo(375, 80)]).toEqual([391, 80, 520]);
});
