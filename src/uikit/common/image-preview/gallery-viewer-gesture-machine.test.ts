/*
 * Feeds made-up touches to the gesture machine and compares the actions that the last touch
 * yields. Each check replays its steps on a new machine, so no tap or drag leaks from one to the
 * next. Distances and speeds sit right at the limits, with a viewport of 400 by 800: a page turns
 * from 100 pixels, a pull closes from 160.
 */
import { expect, it } from 'vitest';
import {
  type GalleryViewerGestureAction,
  type GalleryViewerGestureContext,
  GalleryViewerGestureMachine,
} from './gallery-viewer-gesture-machine';

const whole: GalleryViewerGestureContext = {
  viewportSize: { width: 400, height: 800 },
  isOverview: true,
  atLeftEdge: true,
  atRightEdge: true,
  hasPrevious: true,
  hasNext: true,
};
/**
 * A zoomed picture that reaches beyond the screen on both sides, so a pan has no edge to press on
 * unless a case sets one.
 */
const zoomed = { ...whole, isOverview: false, atLeftEdge: false, atRightEdge: false };

type Step = readonly [kind: 'down' | 'move' | 'up', x: number, y: number, ms: number, pointer?: number];

/** What the last of these steps leads to. */
function last(steps: readonly Step[], context: Partial<GalleryViewerGestureContext> = {}) {
  const machine = new GalleryViewerGestureMachine();
  let actions: readonly GalleryViewerGestureAction[] = [];
  for (const [kind, x, y, timeStamp, pointer = 1] of steps)
    actions = machine[kind]({ pointer, position: { x, y }, timeStamp }, { ...whole, ...context });
  return actions;
}

/**
 * The time is that of the release, since two taps are measured from release to release.
 */
const tapAt = (x: number, ms: number): Step[] => [
  ['down', x, 0, ms - 40],
  ['up', x, 0, ms],
];

// 380 - 100 is 280 ms, just in time for a double tap, and 381 is too late. A double tap forgets
// its taps, so a third one counts as a first. The diagonal drag has no clear way and stays a tap.
it.each<[string, Step[], GalleryViewerGestureAction]>([
  ['one tap', tapAt(0, 100), 'tapCandidate'],
  ['a shaky tap', [...tapAt(0, 100).slice(0, 1), ['move', 5, 3, 80], ['up', 5, 3, 100]], 'tapCandidate'],
  ['two quick taps', [...tapAt(0, 100), ...tapAt(20, 380)], 'doubleTap'],
  ['two slow taps', [...tapAt(0, 100), ...tapAt(0, 381)], 'tapCandidate'],
  ['two taps apart', [...tapAt(0, 100), ...tapAt(25, 300)], 'tapCandidate'],
  ['three quick taps', [...tapAt(0, 100), ...tapAt(0, 200), ...tapAt(0, 300)], 'tapCandidate'],
  [
    'a tap after a drag after a tap',
    [...tapAt(0, 100), ['down', 0, 0, 110], ['move', 20, 0, 120], ['up', 20, 0, 130], ...tapAt(0, 200)],
    'tapCandidate',
  ],
  [
    'a diagonal drag',
    [
      ['down', 0, 0, 0],
      ['move', 50, 50, 900],
      ['up', 50, 50, 901],
    ],
    'tapCandidate',
  ],
])('takes %s for what it is', (_, steps, action) => expect(last(steps)).toEqual([action]));

const dragTo = (x: number, y: number, pixelsASecond: number): Step[] => {
  // Stops 10 pixels short; a way that isn't taken stays 0, as the sign of 0 is 0.
  const [shortX, shortY] = [x - Math.sign(x) * 10, y - Math.sign(y) * 10];
  // The last 10 pixels set the speed: at 800 they take 12.5 ms. The release moves nothing, so it
  // leaves that speed as it is.
  return [
    ['down', 0, 0, 0],
    ['move', shortX, shortY, 1000],
    ['move', x, y, 1000 + 10_000 / pixelsASecond],
    ['up', x, y, 1200],
  ];
};

it.each<
  [x: number, y: number, speed: number, GalleryViewerGestureAction, Partial<GalleryViewerGestureContext>?]
>([
  [-99, 0, 799, 'settlePage'],
  [-100, 0, 100, 'commitNextPage'],
  [100, 0, 100, 'commitPreviousPage'],
  [-30, 0, 800, 'commitNextPage'],
  [-200, 0, 900, 'settlePage', { hasNext: false }],
  [200, 0, 900, 'settlePage', { hasPrevious: false }],
  [0, 159, 999, 'settleDismiss'],
  [0, 160, 100, 'commitDismiss'],
  [0, -160, 100, 'commitDismiss'],
  [0, 30, 1000, 'commitDismiss'],
])('a whole picture let go at %i, %i with %i pixels a second: %s', (x, y, speed, action, context) => {
  expect(last(dragTo(x, y, speed), context)).toEqual([action]);
});

it('chooses the way of a drag once, when it is clear', () => {
  const start: Step[] = [
    ['down', 0, 0, 0],
    ['move', 9, 7, 10],
  ];
  // 9 across and 7 down is 11.4 pixels, past the slop of 8, but 9 isn't more than 1.5 * 7, so no
  // way is chosen.
  expect(last(start)).toEqual(['cancelTapCandidate']);
  expect(last([...start, ['move', 20, 7, 20]])).toEqual(['overviewPageDrag']);
  expect(last([...start, ['move', 20, 7, 20], ['move', 20, 90, 30]])).toEqual(['overviewPageDrag']);
});

it.each<[string, number, Partial<GalleryViewerGestureContext>, GalleryViewerGestureAction[]]>([
  ['inside', -50, {}, ['imagePan']],
  ['at its edge, a little', -23, { atRightEdge: true }, ['imagePan']],
  ['at its edge, on to the next page', -24, { atRightEdge: true }, ['imagePan', 'edgeHandoff']],
  ['at its edge, but the last one', -50, { atRightEdge: true, hasNext: false }, ['imagePan']],
  ['at its other edge', -50, { atLeftEdge: true }, ['imagePan']],
])('pans a zoomed picture %s', (_, x, context, actions) => {
  // The first move passes the slop and already counts at the edge: -9 and then -14 make -23, one
  // short of 24.
  const steps: Step[] = [
    ['down', 0, 0, 0],
    ['move', -9, 0, 10],
    ['move', x, 0, 500],
  ];
  expect(last(steps, { ...zoomed, ...context })).toEqual(actions);
});

it('pans on with the finger that stays after a pinch, and ends it without a throw', () => {
  // The finger that stays must be the one that began the gesture; moves of another would yield
  // nothing.
  const pinch: Step[] = [
    ['down', 0, 0, 0],
    ['down', 100, 0, 10, 2],
    ['move', 200, 0, 20, 2],
    ['up', 200, 0, 30, 2],
  ];
  expect(last(pinch.slice(0, 2))).toEqual(['cancelTapCandidate', 'pinchStart']);
  expect(last([...pinch, ['move', 50, 0, 40]], zoomed)).toEqual(['imagePan']);
  expect(last([...pinch, ['move', 50, 0, 40], ['up', 50, 0, 41]], zoomed)).toEqual([]);
});
