/**
 * Lets a picture fly from the screen beneath to the one that opens over it, and back when that closes. Both ends carry
 * one tag; what is drawn on the way is made by the screen that opens.
 *
 * The flight follows that screen's own way in and out, whatever drives it. The end beneath stays empty for as long as
 * its picture is up here, so that there are never two.
 */
import { type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import { type Curve, cubicBezier } from '@/core/motion/cubic-bezier';
import { EntryContext } from '@/router/use-screen';
import { rectWithin } from './rect';

/** What flies. */
export interface Shuttle {
  readonly element: HTMLElement;
  /** 0 where it comes from, 1 where it arrives. */
  readonly paint: (progress: number) => void;
}

export interface Flight {
  /** Null when nothing flies here. */
  readonly tag: string | null;
  /** Fills the frame; the shuttle is drawn in it. */
  readonly space: RefObject<HTMLElement | null>;
  /** What the shuttle turns into. Hidden on the way. */
  readonly arrival: RefObject<HTMLElement | null>;
  /** Answers nothing while there is nothing to show. */
  readonly launch: (departure: HTMLElement, space: HTMLElement) => Shuttle | null;
  readonly curve?: Curve;
}

/** A finger lifts a page before what lies beneath it can be seen: so many frames are looked at. */
const LOOKS = 4;

const FLIGHT_CURVE = cubicBezier(0.4, 0, 0.2, 1);

/** Spread onto the element that a picture flies from. */
export function flightTag(tag: string | undefined) {
  return { 'data-flight': tag };
}

export function useFlight(flight: Flight): void {
  const entry = useContext(EntryContext);
  const newest = useRef(flight);
  newest.current = flight;
  const { tag } = flight;

  useLayoutEffect(() => {
    const space = newest.current.space.current;
    if (!entry || !space || tag === null) return;
    let emptied: HTMLElement | null = null;
    let shuttle: Shuttle | null = null;
    let isFlying = false;
    let looks = 0;

    // Not hidden, or the keyboard's focus couldn't return to it.
    const empty = (next: HTMLElement | null) => {
      emptied?.style.removeProperty('opacity');
      emptied = next;
      emptied?.style.setProperty('opacity', '0');
    };
    const start = () => {
      empty(null);
      const departure = findBeneath(tag, space);
      shuttle = departure && newest.current.launch(departure, space);
      if (!shuttle) return;
      empty(departure);
      newest.current.arrival.current?.style.setProperty('visibility', 'hidden');
      space.append(shuttle.element);
    };
    const land = () => {
      shuttle?.element.remove();
      shuttle = null;
      newest.current.arrival.current?.style.removeProperty('visibility');
    };
    const follow = (progress: number) => {
      const isGone = progress === 0 && entry.isLeaving;
      // Not in the task that mounts the screen, which has enough to do.
      isFlying = progress > 0 && progress < 1;
      if (!isFlying) {
        looks = 0;
        land();
      } else if (!shuttle && looks < LOOKS) {
        looks++;
        start();
      }
      if (isGone) empty(null);
      else if (progress === 1 && !emptied) empty(findBeneath(tag, space));
      shuttle?.paint((newest.current.curve ?? FLIGHT_CURVE)(progress));
    };

    follow(entry.progress.value);
    const stop = entry.progress.listen(follow);
    return () => {
      stop();
      land();
      empty(null);
    };
  }, [entry, tag]);
}

/** The highest element of that tag that can be seen beneath `space`. */
function findBeneath(tag: string, space: HTMLElement): HTMLElement | null {
  const frame = space.getBoundingClientRect();
  const tagged = document.querySelectorAll<HTMLElement>(`[data-flight="${CSS.escape(tag)}"]`);
  const isSeen = (element: HTMLElement) => {
    const { x, y, width, height } = rectWithin(element, space);
    const isInFrame = x + width > 0 && y + height > 0 && x < frame.width && y < frame.height;
    return isInFrame && !space.contains(element) && element.checkVisibility({ visibilityProperty: true });
  };
  return [...tagged].findLast(isSeen) ?? null;
}
