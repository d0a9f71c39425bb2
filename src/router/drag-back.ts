import type { Entry } from './entry';
import type { PageStack } from './page-stack';

/** So near to the left edge, in pixels, a finger may mean the page itself. */
const EDGE = 14;
/** From here on a movement is a drag and not a shaky tap. */
const SLOP = 8;
/** A page dragged this far, or thrown this fast (pages a second), is closed. */
const FAR = 0.4;
const FAST = 1.5;
/** A finger that rested this long before it let go throws nothing. */
const REST_MS = 100;

interface Finger {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  /** Until it has set off to the right, it is the page's. */
  isDragging: boolean;
  progress: number;
  time: number;
  speed: number;
}

/**
 * Lets a finger that comes in over the left edge drag the page away. Whatever else it does there, a tap or a scroll, is
 * for the page. A page that guards its back button is asked.
 */
export function dragBack(page: HTMLElement, entry: Entry, stack: PageStack): () => void {
  let finger: Finger | null = null;
  const stop = new AbortController();
  // Before the page's own gestures: from this edge, the way back comes first.
  const how = { capture: true, signal: stop.signal };

  const down = (event: PointerEvent) => {
    // A second finger changes nothing.
    if (!event.isPrimary) return;
    finger = null;
    if (event.button !== 0 || stack.view.top !== entry || !stack.canPop) return;
    const { left, width } = page.getBoundingClientRect();
    const { pointerId: id, clientX: x, clientY: y, timeStamp: time } = event;
    if (x - left < EDGE) finger = { id, x, y, width, isDragging: false, progress: 1, time, speed: 0 };
  };

  const move = (event: PointerEvent) => {
    if (event.pointerId !== finger?.id) return;
    const distance = event.clientX - finger.x;
    if (!finger.isDragging) {
      const across = Math.abs(event.clientY - finger.y);
      if (Math.hypot(distance, across) < SLOP) return;
      if (distance <= across) {
        finger = null;
        return;
      }
      take(finger, event);
    }
    event.stopPropagation();
    const progress = 1 - distance / finger.width;
    const passed = Math.max(1, event.timeStamp - finger.time);
    finger.speed = ((finger.progress - progress) / passed) * 1000;
    finger.progress = progress;
    finger.time = event.timeStamp;
    if (entry.guards.length === 0) stack.drag(entry, progress);
  };

  /** Whoever in the page follows the finger hears that it is gone, and so does `end`. */
  const take = (taken: Finger, event: PointerEvent) => {
    event.target?.dispatchEvent(new PointerEvent('pointercancel', event));
    taken.isDragging = true;
    finger = taken;
    page.setPointerCapture(taken.id);
  };

  const end = (event: PointerEvent) => {
    if (event.pointerId !== finger?.id) return;
    const { isDragging, progress, speed, time } = finger;
    finger = null;
    if (!isDragging) return;
    const isThrown = speed > FAST && event.timeStamp - time < REST_MS;
    const close = event.type === 'pointerup' && (progress < 1 - FAR || isThrown);
    if (entry.guards.length === 0) stack.endDrag(entry, close);
    else if (close) void stack.back();
  };

  page.addEventListener('pointerdown', down, how);
  page.addEventListener('pointermove', move, how);
  page.addEventListener('pointerup', end, how);
  page.addEventListener('pointercancel', end, how);
  // Else the browser takes the finger for a scroll, and with it the rest of the drag.
  page.addEventListener(
    'touchmove',
    (event) => finger?.isDragging && event.cancelable && event.preventDefault(),
    { ...how, passive: false },
  );
  return () => stop.abort();
}
