/** Real touches in Chromium, for gestures that are more than a tap. */
import type { CDPSession } from '@playwright/test';

export type Point = readonly [x: number, y: number];
type TouchType = 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel';

const STEPS = 12;

export async function touch(hand: CDPSession, type: TouchType, ...at: Point[]): Promise<void> {
  await hand.send('Input.dispatchTouchEvent', { type, touchPoints: at.map(([x, y], id) => ({ x, y, id })) });
}

/** One finger goes from place to place, a step in each frame, and lets go if nothing else is said. */
export async function drag(
  hand: CDPSession,
  from: Point,
  to: Point,
  end: 'touchEnd' | 'touchCancel' | 'stays' = 'touchEnd',
): Promise<void> {
  await touch(hand, 'touchStart', from);
  for (let step = 1; step <= STEPS; step++) {
    const along = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * step) / STEPS;
    await touch(hand, 'touchMove', [along(0), along(1)]);
    await hand.send('Runtime.evaluate', {
      expression: 'new Promise(requestAnimationFrame)',
      awaitPromise: true,
    });
  }
  if (end !== 'stays') await touch(hand, end);
}
