/*
 * Checks that `withinLimits` keeps ratios from 9/16 to 16/9, cuts a panorama's 4 down, and answers
 * 1 for what is no ratio.
 */
import { expect, it } from 'vitest';
import { withinLimits } from './adaptive-network-image-aspect-ratio';

it.each([
  ['a tall picture', 1080 / 1920, 0.5625],
  ['a panorama', 4000 / 1000, 16 / 9],
  ['a photo', 1200 / 900, 4 / 3],
  ['no width', 0, 1],
  ['no size at all', Number.NaN, 1],
  ['no height', Number.POSITIVE_INFINITY, 1],
])('%s', (_, ratio, shown) => expect(withinLimits(ratio)).toBe(shown));

// -1 selects the fallback 5, which is then cut to 2.
it('holds the fallback within the limits, too', () => {
  expect(withinLimits(-1, { fallbackAspectRatio: 5, maxAspectRatio: 2 })).toBe(2);
});
