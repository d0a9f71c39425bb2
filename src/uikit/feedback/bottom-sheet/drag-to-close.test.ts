// @vitest-environment happy-dom

import { afterEach, expect, it } from 'vitest';
import { dragToClose } from './drag-to-close';

/** Where the finger is, by the time in milliseconds. */
type Way = Readonly<Record<number, number>>;

const SLOP = 10;

function drag(element: HTMLElement, way: Way, last: 'pointerup' | 'pointercancel'): void {
  const tell = (type: string, clientY: number, timeStamp: number) => {
    const event = new PointerEvent(type, { bubbles: true, clientY, pointerId: 1 });
    element.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
  };
  tell('pointerdown', -SLOP, 0);
  tell('pointermove', 0, 0);
  for (const [time, y] of Object.entries(way)) tell('pointermove', y, Number(time));
  tell(last, 0, Number(Object.keys(way).at(-1)));
}

afterEach(() => document.body.replaceChildren());

it.each<[string, Way, boolean, { mayClose?: boolean; last?: 'pointercancel' | 'pointerup' }?]>([
  ['not quite far enough', { 500: 79, 1000: 79 }, false],
  ['far enough', { 500: 80, 1000: 80 }, true],
  ['a short throw', { 50: 35 }, true],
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
  await Promise.resolve();
  await Promise.resolve();
  expect(isClosed).toBe(closes);
  // One that closes goes on from where it was dragged to.
  expect(offsets.at(-1) === 0).toBe(!closes);
});
