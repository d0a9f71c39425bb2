/*
 * Drives the controller through a test clock, with a plain object as host instead of a drawn
 * drawer. Calls such as `open` are mostly not awaited, since their promises end only once the
 * clock has passed; the state is read afterwards. The pure rules of the geometry are checked
 * beside it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type MvDrawerPlacement, openingPart, opensAfterPanelDrag } from './drawer-geometry';
import { MvDrawerInteractiveController } from './mv-drawer-interactive-controller';

/**
 * Has to outlast the opening animation, or the state would still be `dragging`.
 */
const SETTLED = 300;

const clock = testClock();
let drawer: MvDrawerInteractiveController;
const onOpened = vi.fn();

beforeEach(() => {
  drawer = new MvDrawerInteractiveController();
  onOpened.mockReset();
});
afterEach(() => {
  expect(clock.waiting).toBe(0);
});

/**
 * With an extent of 200, 100 pixels are half the way.
 */
const attach = (placement: MvDrawerPlacement = 'right') =>
  drawer.attach({ placement, extent: () => 200, onOpened });

it('tells once each time that it has opened', async () => {
  attach();
  // The second opening finds the drawer open and tells nothing; closing makes the next one news
  // again, hence two calls.
  for (const open of [true, true, false, true]) {
    void (open ? drawer.open() : drawer.close());
    await clock.pass(SETTLED);
  }
  expect(onOpened).toHaveBeenCalledTimes(2);
  expect([drawer.state, drawer.progress]).toEqual(['open', 1]);
});

// No time passes between the two calls, so the drawer has not left 1 yet. `settle` then has no way
// to go, but must still stop the closing animation.
it('stays open when it is opened in the moment in which it begins to close', async () => {
  attach();
  void drawer.open();
  await clock.pass(SETTLED);
  void drawer.close();
  void drawer.open();
  await clock.pass(SETTLED);
  expect([drawer.state, drawer.progress]).toEqual(['open', 1]);
});

// At the right a move to the left opens, so -700 is an opening speed of 700, just enough for a
// throw. The 40 pixels downwards count for nothing, and 900 pixels are held at 1.
it.each([
  ['in the middle', 100, 0, 'open'],
  ['before the middle', 99, 0, 'closed'],
  ['before the middle, thrown open', 20, -700, 'open'],
  ['before the middle, thrown a little slower', 20, -699, 'closed'],
  ['behind the middle, thrown shut', 120, 2000, 'open'],
  ['far beyond its end', 900, 0, 'open'],
])('dragged out by the page and let go %s', async (_, pixels, velocity, state) => {
  attach();
  drawer.beginDrag();
  drawer.dragBy({ x: -pixels, y: 40 });
  expect(drawer.state).toBe('dragging');
  void drawer.endDrag(velocity);
  await clock.pass(SETTLED);
  expect(drawer.state).toBe(state);
});

it.each([
  ['in the middle', 0.5, 0, false],
  ['before the middle, thrown open', 0.4, 2000, false],
  ['nearly open, thrown shut', 0.9, -700, false],
  ['nearly open, thrown a little slower', 0.9, -699, true],
])('dragged by its panel and let go %s', (_, progress, openingSpeed, opens) => {
  expect(opensAfterPanelDrag(progress, openingSpeed)).toBe(opens);
});

it.each([
  ['left', 10],
  ['right', -10],
  ['top', 5],
  ['bottom', -5],
] as const)('at the %s it takes the way that opens it', (placement, part) => {
  expect(openingPart(placement, { x: 10, y: 5 })).toBe(part);
});

it('is closed without a host, and answers', async () => {
  await drawer.open();
  const detach = attach();
  void drawer.open();
  await clock.pass(100);
  detach();
  expect([drawer.state, drawer.progress]).toEqual(['closed', 0]);
  drawer.dragBy({ x: -50, y: 0 });
  await drawer.endDrag();
  expect(drawer.progress).toBe(0);
  expect(onOpened).not.toHaveBeenCalled();
});
