// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { DragSpeed } from './drag-speed';
import { followPan, type Pan } from './follow-pan';

const clock = testClock();
/**
 * The move, end and cancel handlers all write here, so one comparison checks the order of calls
 * too.
 */
let told: string[];
let outer: HTMLElement;
let inner: HTMLElement;

beforeEach(() => {
  told = [];
  outer = document.body.appendChild(document.createElement('div'));
  inner = outer.appendChild(document.createElement('div'));
});
afterEach(async () => {
  document.body.replaceChildren();
  // A pan whose finger was lifted still listens for the click for 100 ms; that timer has to run
  // out before the count of waiting ones is checked.
  await clock.pass(1000);
  expect(clock.waiting).toBe(0);
});

function follow(name: string, element: HTMLElement, axis: Pan['axis'], more: Partial<Pan> = {}) {
  return followPan(element, {
    axis,
    move: ({ x, y }) => told.push(`${name} ${x},${y}`),
    end: () => told.push(`${name} ends`),
    cancel: () => told.push(`${name} cancelled`),
    ...more,
  });
}

/**
 * Sent to the inner element and bubbling, so a pan on `inner` hears each event before one on
 * `outer`.
 */
function point(type: string, x = 0, y = 0, pointerId = 1): void {
  const isPrimary = pointerId === 1;
  inner.dispatchEvent(
    new PointerEvent(type, { bubbles: true, clientX: x, clientY: y, pointerId, isPrimary }),
  );
}

function drag(...points: [x: number, y: number][]): void {
  point('pointerdown');
  for (const [x, y] of points) point('pointermove', x, y);
}

// 5 pixels stay below the slop of 8. The drag begins at 10, which tells no move, so 14 gives 4,
// and the 9 downwards is dropped.
it('begins without a jump, tells its own axis only, and ends', () => {
  follow('pager', outer, 'x');
  drag([5, 0], [10, 2], [14, 9]);
  point('pointerup', 14, 9);
  point('pointermove', 50, 0);
  expect(told).toEqual(['pager 4,0', 'pager ends']);
});

// An inner pan that begins marks the event as taken, and the outer one gives up when the same
// event bubbles up to it.
it.each([
  ['the innermost that goes that way', 'x', true, 'inner'],
  ['the one around, where the inner one goes another way', 'y', true, 'outer'],
  ['the one around, where the inner one declines', 'x', false, 'outer'],
] as const)('gives the drag to %s', (_, innerAxis, begins, winner) => {
  follow('outer', outer, 'x');
  follow('inner', inner, innerAxis, { begin: () => begins });
  drag([10, 0], [20, 0]);
  point('pointerup', 20, 0);
  expect(told).toEqual([`${winner} 10,0`, `${winner} ends`]);
});

// 300 of content in a height of 200 leaves 100 to scroll: at 0 only a finger going up can be
// followed, at 100 only one going down.
it.each([
  ['at its start, pulled back', 0, 20, true],
  ['at its start, pushed on', 0, -20, false],
  ['at its end, pushed on', 100, -20, true],
])('leaves the finger to a scroller that can follow it: %s', (_, scrollTop, way, isDragged) => {
  Object.assign(inner.style, { overflowY: 'auto' });
  Object.defineProperties(inner, {
    scrollHeight: { value: 300 },
    clientHeight: { value: 200 },
    scrollTop: { value: scrollTop },
  });
  follow('sheet', outer, 'y');
  // The first move only begins the drag; the second, at the same place, tells `sheet 0,0`, which
  // is enough to count.
  drag([0, way], [0, way]);
  expect(told.length > 0).toBe(isDragged);
});

it('asks about what the finger came down on, whatever it is over when it sets off', () => {
  const grip = outer.appendChild(document.createElement('div'));
  follow('sheet', outer, 'y', { begin: (_, from) => from === grip });
  grip.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, pointerId: 1 }));
  for (const y of [20, 30]) point('pointermove', 0, y);
  expect(told).toEqual(['sheet 0,10']);
});

it('never ends half-way', () => {
  const stop = follow('a', outer, 'x');
  drag([10, 0], [20, 0]);
  point('pointercancel');
  drag([10, 0]);
  // A second finger that comes after the drag has begun is ignored, so the first goes on.
  point('pointerdown', 0, 0, 2);
  point('pointermove', 20, 0);
  stop();
  expect(told).toEqual(['a 10,0', 'a cancelled', 'a 10,0', 'a cancelled']);
});

it('follows the next finger though the end of the last one was never told', () => {
  follow('a', outer, 'x');
  drag();
  // The new primary finger drops the press still held, and silently, since that one neither
  // dragged nor caught anything.
  drag([10, 0], [20, 0]);
  point('pointerup', 20, 0);
  expect(told).toEqual(['a 10,0', 'a ends']);
});

it('lets go of what it caught, even if no drag comes of it', () => {
  follow('a', outer, 'x', { hold: () => true });
  drag();
  point('pointerup');
  // 30 downwards is across the pan's axis, so the catch is cancelled; further down, a second
  // finger does the same to a mere press.
  drag([0, 30]);
  drag();
  point('pointerdown', 0, 0, 2);
  expect(told).toEqual(['a ends', 'a cancelled', 'a cancelled']);
});

it.each([
  ['steady', { 0: 0, 10: 10, 20: 20, 30: 30 }, 30, 1000],
  ['slow, then fast', { 0: 0, 100: 10, 120: 20, 150: 60 }, 150, 1000],
  ['seldom told of', { 0: 0, 120: 60, 240: 180 }, 300, 1000],
  ['at rest before it let go', { 0: 0, 10: 10, 20: 20 }, 200, 0],
  ['in a single place', { 0: 5 }, 0, 0],
])('knows how fast a finger let go: %s', (_, places, releasedAt, speed) => {
  const drag = new DragSpeed();
  for (const [time, x] of Object.entries(places)) drag.add({ x, y: 0 }, Number(time));
  expect(drag.at(releasedAt).x).toBeCloseTo(speed);
});
