/**
 * Several pages side by side in one scroller, each with a place of its own. A page that isn't the shown one is shifted to
 * where it was left; when it becomes the shown one, scroller and shifts change in one go, so that nothing is seen to jump.
 * While the header is open all pages stand at their tops.
 */
import type { PagerController } from '@/uikit/pager/pager-controller';

interface Pages {
  readonly controller: PagerController;
  readonly scroller: HTMLElement;
  /** As high as the shown page. */
  readonly box: HTMLElement;
  readonly pages: ReadonlyMap<number, HTMLElement>;
  /** So far the header can be scrolled away. */
  readonly extent: () => number;
}

export interface Places {
  /** A page that is built when it is first seen has no place yet. */
  readonly joined: (page: HTMLElement) => void;
  readonly end: () => void;
}

export function rememberPlaces({ controller, scroller, box, pages, extent }: Pages): Places {
  const left = new Map<number, number>();
  let shown = controller.index;
  let isMoving = false;

  const placeOf = (index: number, at: number, end: number) => (at < end - 1 ? at : (left.get(index) ?? end));
  const fillBox = () => {
    const page = pages.get(shown);
    // Even a short one lets the header go.
    const least = scroller.clientHeight - (box.offsetTop - extent());
    if (page) box.style.height = `${Math.max(least, page.offsetHeight)}px`;
  };
  const shift = () => {
    const [at, end] = [scroller.scrollTop, extent()];
    if (at < end - 1) left.clear();
    for (const [index, page] of pages) {
      const way = index === shown ? 0 : at - placeOf(index, at, end);
      page.style.transform = way === 0 ? '' : `translateY(${way}px)`;
    }
  };
  const change = () => {
    if (controller.index === shown) return;
    const [at, end] = [scroller.scrollTop, extent()];
    if (at >= end - 1) left.set(shown, at);
    const next = placeOf(controller.index, at, end);
    shown = controller.index;
    fillBox();
    if (next !== at) scroller.scrollTo({ top: next, behavior: 'instant' });
    shift();
  };
  const follow = () => {
    const wasMoving = isMoving;
    isMoving = !Number.isInteger(controller.position.value);
    if (isMoving && !wasMoving) shift();
  };
  const sized = new ResizeObserver(fillBox);
  sized.observe(scroller);
  for (const page of pages.values()) sized.observe(page);
  // At rest, hidden lists have time to draw what a swipe will show.
  scroller.addEventListener('scrollend', shift, { passive: true });
  const stops = [controller.listen(change), controller.position.listen(follow)];
  return {
    joined: (page) => {
      sized.observe(page);
      shift();
    },
    end: () => {
      sized.disconnect();
      scroller.removeEventListener('scrollend', shift);
      for (const stop of stops) stop();
    },
  };
}
