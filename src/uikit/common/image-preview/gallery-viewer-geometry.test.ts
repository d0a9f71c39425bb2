/*
 * Checks the geometry of a gallery picture as numbers, without a page: first the frame and zoom
 * levels that a picture's shape gives, then the transform a page opens with, and last how dragging
 * and zooming change that transform. Positions are mostly read back through transformedBounds, so
 * the tests compare where the picture lands on the viewport and not the raw pan. Most share one
 * 390 by 844 viewport at a pixel ratio of 3.
 */
import { describe, expect, it } from 'vitest';
import { GalleryViewerGeometry } from './gallery-viewer-geometry';

const phone = { width: 390, height: 844 };
const of = (width: number, height: number, viewport = phone) =>
  GalleryViewerGeometry.resolve({ width, height }, viewport, 3);
const tall = of(1080, 8000);
const wide = of(4000, 1000);
const photo = of(4000, 4000);

describe('frames a picture by its shape', () => {
  // For 1080 by 2600 the ratio is 2.41, just past the limit of 2.4. Fitted to the height it is
  // 350.58 wide, so base is 390 / 350.58 = 1.1124 and max is twice that. The ribbon needs 138.626
  // to fill the width; there max follows base beyond the usual cap of 64.
  it.each([
    ['a photo', 1080, 1920, 'overview', 390, 693.33, 3, 6],
    ['a square', 4000, 4000, 'overview', 390, 390, 3, 6],
    ['a long one', 1080, 2600, 'tallReading', 350.58, 844, 1.1124, 2.2249],
    ['a very long one', 1080, 8000, 'tallReading', 113.94, 844, 3.4229, 6.8457],
    ['a panorama', 4000, 1000, 'wideReading', 390, 97.5, 8.6564, 17.3128],
    ['a ribbon', 100, 30_000, 'tallReading', 2.81, 844, 138.626, 138.626],
  ] as const)('%s', (_, width, height, entryMode, shownWidth, shownHeight, base, max) => {
    const geometry = of(width, height);
    expect(geometry.entryMode).toBe(entryMode);
    expect(geometry.imageRect.width).toBeCloseTo(shownWidth, 1);
    expect(geometry.imageRect.height).toBeCloseTo(shownHeight, 1);
    expect(geometry.scaleLevels.base).toBeCloseTo(base, 3);
    expect(geometry.scaleLevels.max).toBeCloseTo(max, 3);
  });

  it('one of unknown size, as if it filled the screen', () => {
    const geometry = GalleryViewerGeometry.resolve(null, phone, 3);
    expect(geometry.imageRect).toEqual({ x: 0, y: 0, ...phone });
    expect(geometry.hasImageSize).toBe(false);
  });

  it('one of many pixels can be zoomed until they are those of the screen, and no further than 64 times', () => {
    // At a pixel ratio of 1 a square is fitted to 390, so 7800 / 390 gives 20, while 40,000 / 390
    // is over 102 and is capped.
    const pixels = (side: number) =>
      GalleryViewerGeometry.resolve({ width: side, height: side }, phone, 1).scaleLevels.max;
    expect(pixels(7800)).toBe(20);
    expect(pixels(40_000)).toBe(64);
  });
});

it.each([
  ['a photo as a whole', photo, null, { x: 0, y: 227, width: 390, height: 390 }],
  ['a long picture at its top', tall, null, { x: 0, y: 0, width: 390, height: 2888.9 }],
  ['a panorama at its left end', wide, null, { x: 0, y: 0, width: 3376, height: 844 }],
  ['a long picture where somebody looked', tall, { x: 0.3, y: 0.5 }, { x: 0, y: -1022.4 }],
  ['a panorama where somebody looked', wide, { x: 1, y: 0.2 }, { x: -2986, y: 0 }],
  ['a long picture at its top after nonsense', tall, { x: Number.NaN, y: 0.5 }, { x: 0, y: 0 }],
])('opens %s', (_, geometry, point, expected) => {
  const bounds = geometry.transformedBounds(geometry.initialTransform(point && { point }));
  // Only the sides a row lists are compared, each to within half a pixel.
  for (const [side, length] of Object.entries(expected))
    expect(bounds[side as keyof typeof bounds]).toBeCloseTo(length, 0);
});

it('moves a zoomed picture with the finger, up to its edges', () => {
  // At scale 3 the square is 1170 each way and reaches 390 over the sides and 163 over the top and
  // bottom, which gives the centred position below.
  const zoomed = { scale: 3, pan: { x: 0, y: 0 } };
  const at = (x: number, y: number) => {
    const bounds = photo.transformedBounds(photo.translate(zoomed, { x, y }));
    return [bounds.x, bounds.y].map(Math.round);
  };
  expect(at(0, 0)).toEqual([-390, -163]);
  expect(at(50, -20)).toEqual([-340, -183]);
  expect(at(5000, 5000)).toEqual([0, 0]);
  // At scale 1 nothing reaches over the viewport, so there is no way to pan and the pan stays
  // zero.
  expect(photo.translate({ scale: 1, pan: { x: 0, y: 0 } }, { x: 80, y: 80 }).pan).toEqual({ x: 0, y: 0 });
});

it('finds the point under a finger again after it was brought to the middle', () => {
  const point = photo.localPointAt({ x: 130, y: 422 }, { scale: 1, pan: { x: 0, y: 0 } });
  expect(point.x).toBeCloseTo(1 / 3);
  const zoomed = photo.transformKeepingLocalPoint(point, 4);
  expect(photo.localPointAtViewportCenter(zoomed).x).toBeCloseTo(1 / 3);
  // The picture begins at y 227, so a point above it is held to its top edge.
  expect(photo.localPointAt({ x: 10, y: 10 }, { scale: 1, pan: { x: 0, y: 0 } }).y).toBe(0);
});
