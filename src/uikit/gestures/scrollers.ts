import type { Axis } from './vector';

/** The innermost scroller between the two elements that can still follow a finger going so far along the axis. */
export function scrollerThatFollows(from: Element, to: Element, axis: Axis, way: number): HTMLElement | null {
  return between(from, to, (element) => canScroll(element, axis, way));
}

/** The innermost vertical scroller between the two elements, whether it has anything to scroll or not. */
export function scrollerBetween(from: Element, to: Element): HTMLElement | null {
  return between(from, to, (element) => scrollsAlong(element, 'y'));
}

/** A finger that goes down or right scrolls back towards the start. */
export function canScroll(element: Element, axis: Axis, way: number): boolean {
  const [at, end] =
    axis === 'x'
      ? [element.scrollLeft, element.scrollWidth - element.clientWidth]
      : [element.scrollTop, element.scrollHeight - element.clientHeight];
  // Scroll positions come in fractions of a pixel, sizes don't.
  if (end < 1) return false;
  // A row of tags that has come to its end turns no page beneath it.
  if (axis === 'y' && (way > 0 ? at <= 0 : at >= end - 1)) return false;
  return scrollsAlong(element, axis);
}

function scrollsAlong(element: Element, axis: Axis): boolean {
  const { overflowX, overflowY } = getComputedStyle(element);
  return /auto|scroll/.test(axis === 'x' ? overflowX : overflowY);
}

function between(from: Element, to: Element, fits: (element: Element) => boolean): HTMLElement | null {
  for (let element: Element | null = from; element && element !== to; element = element.parentElement) {
    if (fits(element)) return element as HTMLElement;
  }
  return null;
}
