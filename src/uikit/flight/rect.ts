import type { Vector } from '../gestures/vector';

export interface Size {
  readonly width: number;
  readonly height: number;
}

export interface Rect extends Vector, Size {}

/** Where an element is drawn, as seen from the top left corner of `space`. */
export function rectWithin(element: Element, space: Element): Rect {
  const { x, y, width, height } = element.getBoundingClientRect();
  const origin = space.getBoundingClientRect();
  return { x: x - origin.x, y: y - origin.y, width, height };
}

/** The rectangle between two others: the first at 0, the second at 1. */
export function lerpRect(from: Rect, to: Rect, progress: number): Rect {
  const between = (a: number, b: number) => a + (b - a) * progress;
  return {
    x: between(from.x, to.x),
    y: between(from.y, to.y),
    width: between(from.width, to.width),
    height: between(from.height, to.height),
  };
}
