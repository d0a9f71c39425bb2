/*
 * Checks that a listener told by `settle` can send the pages back to 0: the run to 1 has begun by
 * then, so the listener's run replaces it.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { linear } from '@/core/motion/cubic-bezier';
import { PagerController } from './pager-controller';

const clock = testClock();

it('goes where a listener sends it as the finger lets go', async () => {
  const pages = new PagerController();
  pages.listen(() => pages.index === 1 && !pages.isIndexChanging && void pages.animateTo(0));
  pages.drag(0.6);
  void pages.settle(1, 100, linear);
  await clock.pass(1000);
  expect([pages.index, pages.position.value]).toEqual([0, 0]);
});
