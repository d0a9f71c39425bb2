/*
 * Checks the frame arithmetic on a picture of 800 × 600, mostly with one frame that leaves room on
 * all four sides. The cases go past the picture's edges and below the smallest side of 64 to pin
 * down the clamping.
 */
import { expect, it } from 'vitest';
import type { Rect } from '@/uikit/flight/rect';
import { type Corner, largestFrame, moveFrame, pullCorner, turnFrame, zoomFrame } from './crop-frame';

const picture = { width: 800, height: 600 };
const rect = (x: number, y: number, width: number, height: number): Rect => ({ x, y, width, height });
const middle = rect(200, 200, 400, 200);

it.each([
  [null, rect(0, 0, 800, 600)],
  [1, rect(100, 0, 600, 600)],
  [16 / 9, rect(0, 75, 800, 450)],
])('begins as large as the shape %s allows', (ratio, frame) =>
  expect(largestFrame(picture, ratio)).toEqual(frame),
);

it('moves and zooms no further than the picture goes', () => {
  expect(moveFrame(middle, { x: 50, y: -500 }, picture)).toEqual(rect(250, 0, 400, 200));
  expect(zoomFrame(middle, 2, { x: 200, y: 200 }, picture)).toEqual(rect(200, 200, 200, 100));
  // A tenfold growth is held at 2, where the width reaches 800. Around (600, 400) that puts x at
  // -200, which is then moved to 0.
  expect(zoomFrame(middle, 0.1, { x: 600, y: 400 }, picture)).toEqual(rect(0, 0, 800, 400));
  expect(zoomFrame(middle, 99, { x: 200, y: 200 }, picture)).toEqual(rect(200, 200, 128, 64));
});

// In the last case the bottom left corner (200, 400) stays. The width stops at 600, so the shape 2
// gives a height of 300 and y = 400 - 300 = 100.
it.each<[Corner, [number, number], number | null, Rect]>([
  ['bottomRight', [700, 500], null, rect(200, 200, 500, 300)],
  ['topLeft', [-50, 100], null, rect(0, 100, 600, 300)],
  ['topLeft', [900, 900], null, rect(536, 336, 64, 64)],
  ['bottomRight', [700, 300], 2, rect(200, 200, 500, 250)],
  ['topRight', [900, -900], 2, rect(200, 100, 600, 300)],
])('%s pulled to %j with the shape %s', (corner, [x, y], ratio, frame) =>
  expect(pullCorner(middle, corner, { x, y }, picture, ratio)).toEqual(frame),
);

it('keeps what it shows when the picture turns', () => {
  const turned = turnFrame(rect(10, 20, 300, 100), picture);
  expect(turned).toEqual(rect(480, 10, 100, 300));
  // Each size is the picture's before that turn, so the sides swap every time. Three more turns
  // complete the circle.
  const sides = [{ width: 600, height: 800 }, picture, { width: 600, height: 800 }];
  expect(sides.reduce(turnFrame, turned)).toEqual(rect(10, 20, 300, 100));
});
