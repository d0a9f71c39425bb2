import { settleCurve } from '@/core/motion/settle-curve';
import { followPan } from '@/uikit/gestures/follow-pan';
import type { Axis } from '@/uikit/gestures/vector';
import type { PagerController } from './pager-controller';
import { draggedTo, isPage, leapOf, type PagerShape, settledAt } from './pager-layout';

/** The time in which pages come to rest after a finger. */
const SETTLE_MS = 450;

/** Lets a finger turn the pages of `root`. A drag towards where there is no page is left to whoever lies around. */
export function turnPages(
  root: HTMLElement,
  controller: PagerController,
  axis: Axis,
  shape: () => PagerShape,
): () => void {
  const { position } = controller;
  /** Where the finger would have the pages, if they followed it all the way. */
  let wanted = 0;
  let pageSize = 1;

  return followPan(root, {
    axis,
    // Pages that turn by a call go on beneath a finger that only taps.
    hold: () => {
      if (!position.isMoving || controller.isIndexChanging) return false;
      controller.drag(position.value);
      return true;
    },
    begin: (way) => {
      // Pages side by side that aren't neighbours can't be dragged; what is left of the way is short.
      if (leapOf(controller)) controller.jumpTo(controller.index);
      wanted = position.value;
      const next = wanted - Math.sign(way[axis]);
      if (Number.isInteger(wanted) && !isPage(next, shape())) return false;
      const size = axis === 'x' ? root.clientWidth : root.clientHeight;
      pageSize = Math.max(1, size * (shape().pageFraction ?? 1));
      return true;
    },
    move: (by) => {
      wanted -= by[axis] / pageSize;
      controller.drag(draggedTo(wanted, shape()));
    },
    end: (speed) => {
      const pagesPerSecond = -speed[axis] / pageSize;
      const index = settledAt(position.value, pagesPerSecond, shape());
      const way = index - position.value;
      const pace = way === 0 ? 0 : (pagesPerSecond * SETTLE_MS) / 1000 / way;
      void controller.settle(index, SETTLE_MS, settleCurve(pace));
    },
  });
}
