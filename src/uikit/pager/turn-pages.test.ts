// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { linear } from '@/core/motion/cubic-bezier';
import { PagerController } from './pager-controller';
import { turnPages } from './turn-pages';

const clock = testClock();

it('stops pages that a flick has sent off, and lets tap those that turn by themselves', async () => {
  const root = document.body.appendChild(document.createElement('div'));
  const pages = new PagerController();
  turnPages(root, pages, 'x', () => ({ count: 3 }));
  let taps = 0;
  root.addEventListener('click', () => taps++);
  const tap = () => {
    for (const type of ['pointerdown', 'pointerup', 'click'])
      root.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, isPrimary: true }));
  };

  // After 100 of 450 ms the pages are about 0.22 of the way, so the nearest page to where the
  // finger holds them is still 0. The click that ends the hold must not count as a tap.
  void pages.settle(1, 450, linear);
  await clock.pass(100);
  tap();
  await clock.pass(1000);
  expect([taps, pages.index]).toEqual([0, 0]);

  // This turn changes the index by a call, so `hold` declines: the tap gets through and the pages
  // still arrive at 1.
  void pages.animateTo(1, 800, linear);
  await clock.pass(100);
  tap();
  await clock.pass(1000);
  expect([taps, pages.index]).toEqual([1, 1]);
});
