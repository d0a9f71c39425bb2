/*
 * Checks the header colour against small made-up pictures, with the results turned from 0–1 into
 * bytes so that they can be compared exactly.
 */
import { expect, it } from 'vitest';
import { cornerColour } from './corner-colour';

type Pixel = readonly [red: number, green: number, blue: number, alpha: number];

/** A picture of 64 × 64, by the colours of its left and its right half. */
function picture(left: Pixel, right = left) {
  const size = 64;
  const data = Array.from({ length: size * size }, (_, at) => (at % size < size / 2 ? left : right)).flat();
  return { width: size, height: size, data };
}
const bytes = (of: ReturnType<typeof picture>) => cornerColour(of).map((part) => Math.round(part * 255));

// White has no saturation, so it is raised to 0.2 at hue 0, and lightness is cut to 0.3. That
// gives 0.36, 0.24 and 0.24, or 92, 61 and 61.
it.each([
  ['white gets dark and a little red', picture([255, 255, 255, 255]), [92, 61, 61]],
  ['black gets lighter', picture([0, 0, 0, 255]), [43, 29, 29]],
  ['a glaring red gets duller', picture([255, 0, 0, 255]), [116, 37, 37]],
  ['a blue stays blue', picture([0, 0, 255, 255]), [37, 37, 116]],
  ['what can’t be seen counts as the usual green', picture([255, 255, 255, 3]), [82, 98, 55]],
  ['the darker half counts more', picture([0, 0, 80, 255], [255, 200, 200, 255]), [59, 46, 107]],
])('%s', (_, shown, colour) => {
  expect(bytes(shown)).toEqual(colour);
});
