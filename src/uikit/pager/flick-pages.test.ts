// @vitest-environment happy-dom

import { afterEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { pageOnSeat, seatOfPage } from './flick-pager';
import { FlickPages } from './flick-pages';

const clock = testClock();
afterEach(() => document.body.replaceChildren());

/** Pages of 800 pixels under a finger. */
function open({ at = 0, count = 4 } = {}) {
  const told: string[] = [];
  // `turn` writes to the same object that `where` hands out, so the pages see their new place at
  // once, as they would with a real reader.
  const now = { at, count };
  const pages = new FlickPages(
    {
      where: () => now,
      lift: (to) => told.push(`lift ${to}`),
      turn: (to) => {
        now.at = to;
        told.push(`turn ${to}`);
      },
      end: (way) => told.push(`end ${way}`),
    },
    at,
  );
  const root = document.createElement('div');
  // Nothing is laid out here, so the height that turns pixels into pages has to be given.
  Object.defineProperty(root, 'clientHeight', { value: 800 });
  root.setPointerCapture = () => {};
  document.body.append(root);
  pages.follow(root);
  /** So many pixels up, in so many milliseconds. */
  const drag = (up: number, ms: number, meanwhile = () => {}) => {
    // All events are sent in one go, so each gets its time by hand; the speed of the drag follows
    // from `ms`.
    const tell = (type: string, y: number, timeStamp: number) => {
      const event = new PointerEvent(type, { pointerId: 1, isPrimary: true, clientY: y, bubbles: true });
      Object.defineProperty(event, 'timeStamp', { value: timeStamp });
      root.dispatchEvent(event);
    };
    const begun = clock.now();
    tell('pointerdown', 600, begun);
    for (let step = 1; step <= 10; step++)
      tell('pointermove', 600 - (up * step) / 10, begun + (ms * step) / 10);
    meanwhile();
    tell('pointerup', 600 - up, begun + ms);
  };
  return { pages, now, told, drag };
}

// A flick needs 600 pixels a second: 100 in 100 ms makes 1000, 100 in 1000 ms only 100. The slow
// drag of 450 turns because it passes half of 800. The pull of 200 the other way is well over the
// 48 that count as meant.
it.each<[string, up: number, ms: number, string[]]>([
  ['a short flick turns the page', 100, 100, ['lift 1', 'turn 1']],
  ['a slow one doesn’t', 100, 1000, []],
  ['half of the way does', 450, 2000, ['lift 1', 'turn 1']],
  ['before the first page there is nothing, which is told once', -200, 100, ['end -1']],
])('%s', async (_, up, ms, wanted) => {
  const { pages, told, drag, now } = open();
  drag(up, ms);
  await clock.pass(500);
  expect(told).toEqual(wanted);
  expect(pages.position.value).toBe(now.at);
});

it('takes the next flick before the pages have come to rest', async () => {
  const { now, told, drag } = open();
  for (let flicks = 0; flicks < 3; flicks++) {
    // Only 60 ms pass between flicks, less than the 180 of a run, so each new touch has to
    // complete the turn before it.
    drag(100, 60);
    await clock.pass(60);
  }
  await clock.pass(500);
  expect(now.at).toBe(3);
  expect(told.filter((one) => one.startsWith('lift'))).toEqual(['lift 1', 'lift 2', 'lift 3']);
});

// The finger holds page 1. After 50 slow pixels it would stay there, so the postponed page 2 gets
// its turn; after 450 downwards it picks page 0 itself, and the postponed one is dropped.
it.each([
  ['goes on when it lets go', 50, ['lift 2', 'turn 2']],
  ['goes where it wants', -450, ['lift 0', 'turn 0']],
])('a page that is over while a finger holds it %s', async (_, up, wanted) => {
  const { pages, now, told, drag } = open({ at: 1 });
  drag(up, 2000, () => {
    void pages.turnTo(2);
    expect(told).toEqual([]);
  });
  await clock.pass(500);
  expect(told).toEqual(wanted);
  expect(pages.position.value).toBe(now.at);
});

it('changes one seat with each page', () => {
  const seats = (at: number, first: number) => [0, 1, 2].map((seat) => pageOnSeat(seat, at, first));
  expect(seats(0, 0)).toEqual([0, 1, -1]);
  expect(seats(1, 0)).toEqual([0, 1, 2]);
  // Page 3 takes the seat that page 0 had; 1 and 2 stay where they are.
  expect(seats(2, 0)).toEqual([3, 1, 2]);
  expect(seats(7, 7)).toEqual([7, 8, 6]);
  expect(seatOfPage(8, 7)).toBe(1);
});
