/*
 * Checks where a picture of 400 by 200 lies in a square thumbnail for each fit, centred even where
 * it overflows.
 */
import { expect, it } from 'vitest';
import { fittedGeometry } from './gallery-viewer-hero-flight';

const image = { width: 400, height: 200 };

it.each([
  ['cover', 200, 100],
  ['contain', 100, 50],
  ['fill', 100, 50],
  ['fitWidth', 100, 50],
  ['fitHeight', 200, 100],
  ['none', 400, 200],
  ['scaleDown', 100, 50],
] as const)('begins with the picture as a thumbnail shows it: %s', (fit, width, height) => {
  // The centre is at 70, 150; the scales are 0.25 across and 0.5 along.
  const frameRect = { x: 20, y: 100, width: 100, height: 100 };
  expect(fittedGeometry(fit, image, frameRect)).toEqual({
    frameRect,
    imageRect: { x: 70 - width / 2, y: 150 - height / 2, width, height },
  });
});
