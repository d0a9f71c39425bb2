import type { Cancel } from '@/core/async/clock';

/**
 * Tells, at least once, when an element isn't any more where it is now, or has another size. Nobody reads the page's layout
 * for it: the browser compares, once it has laid out a frame anyway.
 */
export function whenMoved(element: Element, tell: () => void): Cancel {
  const before = element.getBoundingClientRect();
  const hear = (now: DOMRectReadOnly) => {
    if (!isSamePlace(before, now)) tell();
  };
  const sizes = new ResizeObserver(() => hear(element.getBoundingClientRect()));
  sizes.observe(element);
  if (isOutOfSight(before)) {
    // A film that waits beneath the screen: nobody has to look after it until it comes in.
    const comes = new IntersectionObserver(([seen]) => seen && seen.intersectionRatio > 0 && tell(), {
      root: document,
      threshold: 0.001,
    });
    comes.observe(element);
    return () => {
      sizes.disconnect();
      comes.disconnect();
    };
  }
  // It is looked at through a hole that it just fills, so that it can't move without being cut off.
  const insets = [before.top, innerWidth - before.right, innerHeight - before.bottom, before.left];
  const rootMargin = insets.map((inset) => `${-Math.floor(inset)}px`).join(' ');
  const sight = new IntersectionObserver(
    ([seen]) => {
      if (!seen) return;
      // One that is cut off already is on its way in or out.
      if (seen.intersectionRatio < 1) tell();
      else hear(seen.boundingClientRect);
    },
    { root: document, rootMargin, threshold: 1 },
  );
  sight.observe(element);
  // The hole is measured from the window's edges.
  addEventListener('resize', tell);
  return () => {
    sizes.disconnect();
    sight.disconnect();
    removeEventListener('resize', tell);
  };
}

const isOutOfSight = ({ top, right, bottom, left }: DOMRectReadOnly): boolean =>
  bottom <= 0 || right <= 0 || top >= innerHeight || left >= innerWidth;

function isSamePlace(before: DOMRectReadOnly, now: DOMRectReadOnly): boolean {
  return (['x', 'y', 'width', 'height'] as const).every((side) => Math.abs(before[side] - now[side]) < 0.01);
}
