/*
 * Checks `placeMenu` with a button 20 high and a menu 128 wide that stands 4 away from it.
 */
import { expect, it } from 'vitest';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { placeMenu } from './place-menu';

/**
 * Expecting 239 and 8 as the outermost left positions relies on side insets of 0 in the default
 * metrics.
 */
const screen = { ...screenMetrics.value, width: 375, height: 812, safeTop: 40, safeBottom: 30 };
const button = (left: number, top: number) => ({ left, top, bottom: top + 20 });

// For a height of 200 the lowest top is 812 - 30 - 8 - 200 = 574: a button at 550 just fits, one
// at 700 flips to 700 - 200 - 4 = 496.
it.each([
  ['below its button', button(100, 100), 200, { left: 100, top: 124, isAbove: false }],
  ['above a low one, mirrored', button(100, 700), 200, { left: 100, top: 496, isAbove: true }],
  ['in the last place below', button(100, 550), 200, { left: 100, top: 574, isAbove: false }],
  ['inside the right edge', button(350, 100), 200, { left: 239, top: 124, isAbove: false }],
  ['inside the left edge', button(0, 100), 200, { left: 8, top: 124, isAbove: false }],
  ['from the top where it fits nowhere', button(100, 400), 726, { left: 100, top: 48, isAbove: false }],
])('stands %s', (_, anchor, height, place) => {
  expect(placeMenu(anchor, { width: 128, height }, { x: 0, y: 4 }, screen)).toEqual(place);
});
