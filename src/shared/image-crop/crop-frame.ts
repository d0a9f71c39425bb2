/**
 * What is cut out of a picture, as a rectangle in the picture's own pixels; of what lies outside nothing is ever cut.
 * The rectangle keeps its shape unless a corner is pulled.
 */
import type { Rect, Size } from '@/uikit/flight/rect';
import type { Vector } from '@/uikit/gestures/vector';

export type Corner = 'topLeft' | 'topRight' | 'bottomLeft' | 'bottomRight';

/** Nothing smaller is worth cutting out. */
const SMALLEST = 64;

/** The largest rectangle of a shape (width ÷ height) in the middle of the picture; all of it without a shape. */
export function largestFrame(picture: Size, ratio: number | null): Rect {
  const shape = ratio ?? picture.width / picture.height;
  const width = Math.min(picture.width, picture.height * shape);
  const height = width / shape;
  return { x: (picture.width - width) / 2, y: (picture.height - height) / 2, width, height };
}

export function moveFrame(frame: Rect, by: Vector, picture: Size): Rect {
  return {
    ...frame,
    x: between(0, frame.x + by.x, picture.width - frame.width),
    y: between(0, frame.y + by.y, picture.height - frame.height),
  };
}

/** Makes it so many times smaller around a point of the picture, which stays where it is in the frame. */
export function zoomFrame(frame: Rect, times: number, around: Vector, picture: Size): Rect {
  const smallest = Math.min(1, SMALLEST / Math.min(frame.width, frame.height));
  const largest = Math.min(picture.width / frame.width, picture.height / frame.height);
  const scale = between(smallest, 1 / times, largest);
  const zoomed = {
    x: around.x - (around.x - frame.x) * scale,
    y: around.y - (around.y - frame.y) * scale,
    width: frame.width * scale,
    height: frame.height * scale,
  };
  return moveFrame(zoomed, { x: 0, y: 0 }, picture);
}

/** Pulls a corner to a point of the picture; the opposite one stays. With a shape to keep, it follows as it can. */
export function pullCorner(
  frame: Rect,
  corner: Corner,
  to: Vector,
  picture: Size,
  ratio: number | null,
): Rect {
  const isLeft = corner.endsWith('Left');
  const isTop = corner.startsWith('top');
  const fixed = { x: frame.x + (isLeft ? frame.width : 0), y: frame.y + (isTop ? frame.height : 0) };
  const room = {
    width: isLeft ? fixed.x : picture.width - fixed.x,
    height: isTop ? fixed.y : picture.height - fixed.y,
  };
  let width = between(SMALLEST, isLeft ? fixed.x - to.x : to.x - fixed.x, room.width);
  let height = between(SMALLEST, isTop ? fixed.y - to.y : to.y - fixed.y, room.height);
  if (ratio !== null) {
    width = Math.min(Math.max(width, height * ratio), room.width, room.height * ratio);
    height = width / ratio;
  }
  return { x: fixed.x - (isLeft ? width : 0), y: fixed.y - (isTop ? height : 0), width, height };
}

/** Where the frame lies once the picture has been given a quarter turn clockwise. `picture` is its size before. */
export function turnFrame({ x, y, width, height }: Rect, picture: Size): Rect {
  return { x: picture.height - y - height, y: x, width: height, height: width };
}

function between(low: number, value: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}
