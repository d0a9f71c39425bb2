// @vitest-environment happy-dom

import { afterEach, expect, it } from 'vitest';
import { dragToClose } from './drag-to-close';

/** Where the finger is, by the time in milliseconds. */
type Way = Readonly<Record<number, number>>;

/** What it goes before that counts as a drag, as fast as the slowest throw. */
const SLOP = 14;
/**
 * 14 pixels in 20 ms are 700 a second, just what `FAST` asks for.
 */
const SLOP_MS = 20;

function drag(element: HTMLElement, way: Way, last: 'pointerup' | 'pointercancel'): void {
  // An event's `timeStamp` is read-only and set when it is made, so it is defined anew on each
  // one; speeds then depend on the times in the test, not on how fast it runs.
  const tell = (type: string, clientY: number, timeStamp: number) => {
    const event = new PointerEvent(type, { bubbles: true, clientY, pointerId: 1 });
    element.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
  };
  tell('pointerdown', -SLOP, -SLOP_MS);
  tell('pointermove', 0, 0);
  // Keys that are whole numbers come in ascending order, so the moves are played by time.
  for (const [time, y] of Object.entries(way)) tell('pointermove', y, Number(time));
  // The finger lifts at the time of the last move but at y 0, so the offsets expected below also
  // show that the release itself moves nothing.
  tell(last, 0, Number(Object.keys(way).at(-1)));
}

afterEach(() => document.body.replaceChildren());

// A place repeated at a later time means that the finger rests, so distance alone decides. The
// throws lie on either side of `FAST`: 36 pixels in 50 ms are 720 a second, 34 are 680. Going up
// to -200 adds nothing, and coming back to -121 adds 79, one short of `FAR`.
it.each<[string, Way, boolean, { mayClose?: boolean; last?: 'pointercancel' | 'pointerup' }?]>([
  ['not quite far enough', { 500: 79, 1000: 79 }, false],
  ['far enough', { 500: 80, 1000: 80 }, true],
  ['a short throw', { 50: 36 }, true],
  ['a slower one', { 50: 34 }, false],
  ['up, then down: the way up is free', { 500: -200, 1000: -121, 2000: -121 }, false],
  ['down and up again: what is pulled down stays down', { 500: 80, 1000: 0, 2000: 0 }, true],
  ['far enough, but it may not close', { 500: 80, 1000: 80 }, false, { mayClose: false }],
  ['taken away by the browser', { 500: 80, 1000: 80 }, false, { last: 'pointercancel' }],
])('%s', async (_, way, closes, { mayClose = true, last = 'pointerup' } = {}) => {
  const element = document.body.appendChild(document.createElement('div'));
  const offsets: number[] = [];
  let isClosed = false;
  dragToClose(element, {
    place: (offset) => offsets.push(offset),
    close: async () => {
      isClosed = mayClose;
      return mayClose;
    },
  });
  drag(element, way, last);
  // `dragToClose` awaits the answer of `close` before it puts the sheet back, so the last offset
  // is known only after pending promises have run.
  await Promise.resolve();
  await Promise.resolve();
  expect(isClosed).toBe(closes);
  // One that closes goes on from where it was dragged to.
  expect(offsets.at(-1) === 0).toBe(!closes);
});

/** A list that has been scrolled so far, in a sheet that it pulls along. */
function sheetWithList(scrollTop: number) {
  const sheet = document.body.appendChild(document.createElement('div'));
  const list = sheet.appendChild(document.createElement('div'));
  list.style.overflowY = 'auto';
  // Nothing is laid out in happy-dom, so the sizes are given by hand: 900 pixels to scroll.
  Object.defineProperties(list, { scrollHeight: { value: 1000 }, clientHeight: { value: 100 } });
  list.scrollTop = scrollTop;
  const seen = { offset: 0, isClosed: false };
  dragToClose(sheet, {
    contentPulls: true,
    place: (offset) => {
      seen.offset = offset;
    },
    close: async () => {
      seen.isClosed = true;
      return true;
    },
  });
  return { list, seen };
}

it('a list at its top pulls the sheet away', () => {
  const { list, seen } = sheetWithList(0);
  drag(list, { 500: 80, 1000: 80 }, 'pointerup');
  expect(seen).toEqual({ offset: 80, isClosed: true });
});

// The first goes 30 pixels in 20 ms, 1500 a second, which counts as throwing the list and puts the
// sheet back at 0. The second takes 400 ms a step and pulls from 30 to 130: an offset of 100, past
// `FAR`.
it.each([
  ['thrown back to its top, it moves nothing', 20, 60, { offset: 0, isClosed: false }],
  ['brought back slowly, it pulls the sheet in the same stroke', 400, 130, { offset: 100, isClosed: true }],
])('a list that is scrolled: %s', (_, stepMs, way, expected) => {
  // Scrolled by 30, the list can still go up, so the first move is left to it and remembered as
  // scrolling.
  const { list, seen } = sheetWithList(30);
  const tell = (event: Event, at: number) =>
    list.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: at }));
  const pointer = (type: string, clientY: number) =>
    tell(new PointerEvent(type, { bubbles: true, clientY, pointerId: 1 }), 0);
  const touch = (type: string, clientY: number, at: number) =>
    tell(Object.assign(new Event(type, { bubbles: true }), { touches: [{ clientX: 0, clientY }] }), at);
  pointer('pointerdown', 0);
  pointer('pointermove', 10);
  // From here on the browser scrolls, and only tells of touches.
  pointer('pointercancel', 10);
  // Stands for the browser's own scrolling: the next touch finds the list at its top, where the
  // sheet may take over.
  list.scrollTop = 0;
  touch('touchmove', 30, stepMs);
  touch('touchmove', way, 2 * stepMs);
  // In the slow case the finger rests for 400 ms, so no speed is left at the end; in the fast one
  // no time passes.
  touch('touchmove', way, 2 * stepMs + (stepMs > 100 ? 400 : 0));
  touch('touchend', way, 2 * stepMs + (stepMs > 100 ? 400 : 0));
  expect(seen).toEqual(expected);
});
