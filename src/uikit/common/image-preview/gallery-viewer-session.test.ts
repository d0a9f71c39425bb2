/*
 * Drives a whole session with touches and key-like moves on a test clock, and checks where pages,
 * zoom and pull come to rest. Before each test a new session opens at the second of four pages, so
 * there is a neighbour on either side. Time passes only when a test lets it, so animations and the
 * wait for a second tap must be run out by hand. After each test nothing may still be waiting on
 * the clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type GalleryViewerPointerEvent, GalleryViewerSession } from './gallery-viewer-session';

type Touch = readonly [event: GalleryViewerPointerEvent, x: number, y: number, pointer?: number];

const close = vi.fn();
const clock = testClock();
let session: GalleryViewerSession;

beforeEach(() => {
  close.mockClear();
  const viewportSize = { width: 400, height: 800 };
  const first = { initialIndex: 1, initialImageSize: { width: 1000, height: 1000 }, entryFocus: null };
  session = new GalleryViewerSession({ count: 4, viewportSize, devicePixelRatio: 2, ...first }, close);
});
afterEach(() => {
  expect(clock.waiting).toBe(0);
});

/**
 * Each event comes 16 ms after the one before, so a move of 16 pixels goes at 1000 pixels a
 * second.
 */
async function touch(...touches: Touch[]): Promise<void> {
  for (const [event, x, y, pointer = 1] of touches) {
    await clock.pass(16);
    session.handlePointerEvent(event, { pointer, position: { x, y }, timeStamp: clock.now() });
  }
}

/**
 * The releases are 32 ms apart, well within the 280 of a double tap; the wait after them lets the
 * zoom finish.
 */
async function doubleTap(x: number, y: number): Promise<void> {
  await touch(['down', x, y], ['up', x, y], ['down', x, y], ['up', x, y]);
  await clock.pass(300);
}

const scale = () => session.pageAt(session.currentIndex).transform.scale;

// Several of these would turn the page or close if the finger were simply lifted: 100 pixels is a
// quarter of the width, and 140 pixels in 16 ms is far above the closing speed. A cancel or a
// second finger must undo them. In the last case the turn was already decided, so it ends on page
// 2.
it.each<[string, Touch[], number]>([
  [
    'a page drag that the browser takes away',
    [
      ['down', 300, 400],
      ['move', 200, 400],
      ['cancel', 200, 400],
    ],
    1,
  ],
  [
    'a pull that the browser takes away',
    [
      ['down', 200, 200],
      ['move', 200, 340],
      ['cancel', 200, 340],
    ],
    1,
  ],
  [
    'a second finger on a page drag',
    [
      ['down', 300, 400],
      ['move', 180, 400],
      ['down', 100, 600, 2],
      ['up', 100, 600, 2],
      ['up', 180, 400],
    ],
    1,
  ],
  [
    'a second finger on a pull that loses one by one to the browser',
    [
      ['down', 200, 200],
      ['move', 200, 340],
      ['down', 100, 600, 2],
      ['cancel', 200, 340],
      ['move', 90, 500, 2],
      ['up', 90, 500, 2],
    ],
    1,
  ],
  [
    'a touch on pages that turn',
    [
      ['down', 300, 400],
      ['move', 290, 400],
      ['move', 100, 400],
      ['up', 100, 400],
      ['down', 9, 9],
      ['cancel', 9, 9],
    ],
    2,
  ],
])('comes to rest after %s', async (_, touches, page) => {
  await touch(...touches);
  await clock.pass(300);
  // The position is a whole number again only when no page is left halfway.
  expect([session.pagePosition, session.currentIndex, session.dismissOffset]).toEqual([page, page, 0]);
  expect(session.isMoving).toBe(false);
  expect(close).not.toHaveBeenCalled();
});

it('closes with a single tap, after the time in which a second one would zoom', async () => {
  await doubleTap(100, 400);
  expect(scale()).toBe(3);
  await doubleTap(100, 400);
  expect(scale()).toBe(1);
  await touch(['down', 100, 400], ['up', 100, 400]);
  await clock.pass(279);
  expect(close).not.toHaveBeenCalled();
  await clock.pass(1);
  // Closing again must not call back a second time.
  session.close();
  expect(close).toHaveBeenCalledOnce();
});

it('pulls less and less, and closes where the pages are', async () => {
  await touch(['down', 200, 100], ['move', 200, 240], ['move', 200, 380]);
  // The first 140 pixels count in full and the next 140 are divided by 1.5, which makes about
  // 233.3.
  expect(session.dismissOffset).toBeCloseTo(140 + 140 / 1.5);
  expect(session.dismissScale).toBeCloseTo(1 - 0.12 * session.dismissProgress);
  const { dismissOffset } = session;
  await touch(['up', 200, 380]);
  await clock.pass(300);
  expect(close).toHaveBeenCalledOnce();
  expect(session.dismissOffset).toBe(dismissOffset);
});

it('lets a thrown picture glide as far as its speed carries, until somebody touches it', async () => {
  const left = () => {
    const { geometry, transform } = session.pageAt(1);
    return geometry.transformedBounds(transform).x;
  };
  await doubleTap(200, 400);
  // The release adds no movement, so the speed of the 16 pixels before it holds.
  await touch(['down', 200, 400], ['move', 184, 400], ['up', 184, 400]);
  const released = left();
  await clock.pass(300);
  // 1000 pixels a second for 200 ms, slowed from the start.
  expect(released - left()).toBeCloseTo(70.5, 0);
  await touch(['down', 200, 400], ['move', 216, 400], ['up', 216, 400]);
  await clock.pass(40);
  // Comes 56 ms after the release, while the picture still glides.
  await touch(['down', 200, 400]);
  const caught = left();
  await clock.pass(300);
  expect(left()).toBe(caught);
  await touch(['cancel', 200, 400]);
});

it('forgets the zoom of a page that is left, and keeps it when the screen turns', async () => {
  await doubleTap(100, 400);
  const centre = () => {
    const { geometry, transform } = session.pageAt(1);
    return geometry.localPointAtViewportCenter(transform).x;
  };
  const before = centre();
  session.updateViewport({ width: 800, height: 400 }, 2);
  expect(scale()).toBe(3);
  // Fitted to the new height, the square picture is 400 wide, or 1200 at scale 3. On a screen of
  // 800 its centre can't lie further left than 400 / 1200, a third.
  expect(centre()).toBeCloseTo(Math.max(before, 1 / 3));
  // A zoomed page doesn't turn, so this changes nothing until the scale is reset.
  session.moveToNext();
  await clock.pass(300);
  expect(session.currentIndex).toBe(1);
  session.resetCurrentScale();
  await clock.pass(300);
  session.moveToNext();
  await clock.pass(300);
  // Page 0 is no longer a neighbour and has been dropped.
  expect(session.activeIndexes).toEqual([1, 2, 3]);
  session.moveToPrevious();
  await clock.pass(300);
  expect([session.currentIndex, scale()]).toEqual([1, 1]);
});

it('turns from a long picture that is wider than whole and narrower than the screen', async () => {
  session.updateImageSize(1, { width: 1000, height: 8000 });
  session.resetCurrentScale();
  await clock.pass(300);
  // The fingers go from 100 to 180 pixels apart, hence 1.8. Whole, the picture is 100 wide, so it
  // is now 180 on a screen of 400.
  await touch(['down', 100, 400], ['down', 200, 400, 2], ['move', 280, 400, 2], ['up', 280, 400, 2]);
  await touch(['up', 100, 400]);
  expect(scale()).toBeCloseTo(1.8);
  // The first 50 pixels overcome the resistance of 24 at the edge, and the rest drags the page
  // past the 100 it needs.
  await touch(['down', 300, 400], ['move', 250, 400], ['move', 100, 400], ['up', 100, 400]);
  await clock.pass(300);
  expect(session.currentIndex).toBe(2);
});

it('keeps a pinched picture as it is when one of three fingers goes', async () => {
  await touch(['down', 100, 400], ['down', 200, 400, 2], ['move', 250, 400, 2], ['down', 380, 400, 3]);
  await touch(['up', 100, 400], ['move', 251, 400, 2]);
  // 150 / 100 gives 1.5. The two fingers that stay are 130 apart and then 129, so the scale goes
  // on from there without a jump.
  expect(scale()).toBeCloseTo(1.5 * (129 / 130));
  await touch(['cancel', 251, 400, 2]);
});

it('shows one page, wherever it was caught, as soon as it is pulled', async () => {
  session.moveToNext();
  await clock.pass(50);
  // Catches the turn halfway and pulls down by 20, past the slop. The turn must still finish, or
  // two pages would show during the pull.
  await touch(['down', 200, 200], ['move', 200, 220]);
  await clock.pass(300);
  expect([session.pagePosition, session.dismissOffset]).toEqual([2, 20]);
  await touch(['cancel', 200, 220]);
  await clock.pass(300);
});

it('stops at a page that opens zoomed, however fast the keys come', async () => {
  // Page 2 is already held as a neighbour, so it can take its size before it is shown; the second
  // move then meets a zoomed page.
  session.updateImageSize(2, { width: 1000, height: 8000 });
  session.moveToNext();
  session.moveToNext();
  await clock.pass(300);
  expect(session.currentIndex).toBe(2);
});
