/**
 * Follows one finger, or the mouse, that drags over an element. Whatever is dragged in the app stands on it.
 *
 * - A drag goes to exactly one: the innermost that wants to go that way. A scroller under the finger that can still
 *   follow it comes before whoever lies around it.
 * - It starts where the finger is when it turns out to drag, so nothing jumps, and it is never also a tap.
 * - Whatever happens, `end` or `cancel` follows: nothing is left half-way.
 *
 * A second finger before the drag makes it none, since it may want to pinch; later it changes nothing.
 *
 * Give the element a `touch-action` that leaves only the other axis to the browser. Never give one to what merely holds
 * it: a layer above that lets taps through would take it over, and the browser would no longer ask before it scrolls.
 */
import { clock } from '@/core/async/clock';
import { spoilPress } from '@/uikit/tap-surface/tap-target';
import { DragSpeed } from './drag-speed';
import { scrollerBetween, scrollerThatFollows } from './scrollers';
import type { Axis, Vector } from './vector';

export interface Pan {
  /** Where it goes. What the finger does across isn't told. */
  readonly axis: Axis | 'both';
  /**
   * It shares the finger with scrollers beneath: it may take it before they do, and again when they have come to their
   * end. `begin` decides, and is asked again and again while the browser scrolls.
   */
  readonly sharesWithScrollers?: boolean;
  /** The finger came down, and on what. True when that stopped something on its way: then `end` or `cancel` follows in any case. */
  readonly hold?: (from: Element) => boolean;
  /** Asked when the finger sets off, and on what. False leaves the drag to whoever lies around. */
  readonly begin?: (way: Vector, from: Element) => boolean;
  /** How far the finger went since the last call. */
  readonly move: (by: Vector) => void;
  /** It let go, at so many pixels a second. */
  readonly end: (speed: Vector) => void;
  /** The drag was taken away: by a call, or by the browser. Without this, it ends at rest. */
  readonly cancel?: () => void;
}

/** From here on a movement is a drag and not a shaky tap. */
const SLOP_PX = 8;
/** The click of a press comes within this time. */
const CLICK_MS = 100;
const REST: Vector = { x: 0, y: 0 };

/** Movements that have found their drag. */
const taken = new WeakSet<Event>();

interface Held {
  readonly pointer: number;
  /** What it came down on. A mouse is over something else when it sets off fast. */
  readonly from: Element;
  readonly hasCaught: boolean;
  state: 'pressed' | 'dragging' | 'left to a scroller';
  /** The browser scrolls with it, and from then on tells only of touches. */
  isScrolling: boolean;
  /** Where it came down, then where it was last. */
  at: Vector;
  speed: DragSpeed;
  /** Gives a scroller back what the drag took from it. */
  release: () => void;
}

/** Answers how to stop. */
export function followPan(element: HTMLElement, pan: Pan): () => void {
  let held: Held | null = null;
  const stop = new AbortController();
  const on = <K extends keyof HTMLElementEventMap>(
    name: K,
    listener: (event: HTMLElementEventMap[K]) => void,
    options?: AddEventListenerOptions,
  ) => element.addEventListener(name, listener, { ...options, signal: stop.signal });

  const finish = (time: number | null) => {
    const before = held;
    held = null;
    before?.release();
    if (before?.state !== 'dragging' && !before?.hasCaught) return;
    if (time === null && pan.cancel) return pan.cancel();
    if (time !== null) swallowClick(before.pointer);
    pan.end(time !== null && before.state === 'dragging' ? along(pan.axis, before.speed.at(time)) : REST);
  };

  const drag = (finger: Held, at: Vector, time: number) => {
    const way = wayFrom(finger.at, at);
    finger.at = at;
    finger.speed.add(at, time);
    pan.move(along(pan.axis, way));
  };

  const start = (finger: Held, at: Vector, time: number) => {
    finger.state = 'dragging';
    finger.at = at;
    finger.speed.add(at, time);
    spoilPress();
  };

  on('pointerdown', (event) => {
    // The first finger of a new touch: of the last one, the end was told to somebody else.
    if (event.isPrimary) finish(null);
    if (held) {
      if (held.state !== 'dragging') finish(null);
      return;
    }
    if (event.button !== 0 || belongsToField(event)) return;
    held = {
      pointer: event.pointerId,
      from: event.target as Element,
      hasCaught: pan.hold?.(event.target as Element) ?? false,
      state: 'pressed',
      isScrolling: false,
      at: pointOf(event),
      speed: new DragSpeed(),
      release: () => {},
    };
    // A busy page hears of a whole flick at once: without where it began, it would have no speed.
    held.speed.add(pointOf(event), event.timeStamp);
  });

  on('pointermove', (event) => {
    if (event.pointerId !== held?.pointer || held.state === 'left to a scroller') return;
    if (taken.has(event)) return finish(null);
    const { from } = held;
    const at = pointOf(event);
    if (held.state === 'dragging') {
      taken.add(event);
      return drag(held, at, event.timeStamp);
    }
    const way = wayFrom(held.at, at);
    if (Math.hypot(way.x, way.y) < SLOP_PX) return;
    const axis = Math.abs(way.x) > Math.abs(way.y) ? 'x' : 'y';
    const isAlong = pan.axis === 'both' || pan.axis === axis;
    const isFree = pan.sharesWithScrollers || !scrollerThatFollows(from, element, axis, way[axis]);
    if (isAlong && isFree && pan.begin?.(along(pan.axis, way), from) !== false) {
      taken.add(event);
      start(held, at, event.timeStamp);
      element.setPointerCapture(event.pointerId);
    } else if (isAlong && pan.sharesWithScrollers) {
      held.state = 'left to a scroller';
    } else {
      finish(null);
    }
  });

  on('pointerup', (event) => event.pointerId === held?.pointer && finish(event.timeStamp));
  on('pointercancel', (event) => {
    if (event.pointerId !== held?.pointer) return;
    if (held.state === 'left to a scroller') held.isScrolling = true;
    else finish(null);
  });
  // What was under the finger loses it too, when the drag begins.
  on('lostpointercapture', (event) => {
    if (event.pointerId === held?.pointer && event.target === element) finish(null);
  });

  on(
    'touchmove',
    (event) => {
      // Else the browser takes the finger for a scroll, and with it the rest of the drag.
      if (held?.state === 'dragging' && event.cancelable) event.preventDefault();
      const touch = event.touches[0];
      if (!held?.isScrolling || !touch) return;
      const { from } = held;
      const at = pointOf(touch);
      if (held.state === 'dragging') return drag(held, at, event.timeStamp);
      const way = wayFrom(held.at, at);
      held.at = at;
      if (pan.begin?.(along(pan.axis, way), from) === false) return;
      start(held, at, event.timeStamp);
      held.release = keepStill(scrollerBetween(from, element));
    },
    { passive: false },
  );
  on('touchend', (event) => held?.isScrolling && finish(event.timeStamp));
  on('touchcancel', () => held?.isScrolling && finish(null));

  // A link or a picture under the mouse would be carried away.
  on('dragstart', (event) => held && event.preventDefault());

  return () => {
    stop.abort();
    finish(null);
  };
}

function pointOf({ clientX, clientY }: PointerEvent | Touch): Vector {
  return { x: clientX, y: clientY };
}

function wayFrom(start: Vector, end: Vector): Vector {
  return { x: end.x - start.x, y: end.y - start.y };
}

function along(axis: Pan['axis'], { x, y }: Vector): Vector {
  return { x: axis === 'y' ? 0 : x, y: axis === 'x' ? 0 : y };
}

/** The browser would go on scrolling it with the same finger. */
function keepStill(scroller: HTMLElement | null): () => void {
  if (!scroller) return () => {};
  const { overflowY } = scroller.style;
  scroller.style.overflowY = 'hidden';
  return () => {
    scroller.style.overflowY = overflowY;
  };
}

/** A mouse selects in a text field, and whatever drags a slider's knob means the knob. */
function belongsToField(event: PointerEvent): boolean {
  const fields = event.pointerType === 'mouse' ? 'input, textarea, [contenteditable]' : 'input[type="range"]';
  return (event.target as Element).closest(fields) !== null;
}

function swallowClick(pointer: number): void {
  const listening = new AbortController();
  const swallow = (event: PointerEvent) => event.pointerId === pointer && event.stopPropagation();
  addEventListener('click', swallow, { capture: true, signal: listening.signal });
  clock.after(CLICK_MS, () => listening.abort());
}
