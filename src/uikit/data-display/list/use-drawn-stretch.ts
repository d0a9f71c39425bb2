import { type RefObject, startTransition, useEffect, useLayoutEffect, useState } from 'react';
import { type Cancel, clock } from '@/core/async/clock';
import { hurryPastPictures } from '@/uikit/common/image/load-in-turn';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { scrollerBetween } from '@/uikit/gestures/scrollers';

/** Of a list, in pixels from its top. */
export interface Stretch {
  readonly top: number;
  readonly bottom: number;
}

const LOOK_MS = 50;
/**
 * In pixels, so that some three cards come at a time, and a frame between two times is left to everything else. Single
 * cards would cost twice as much in all, since a step costs as much as five of them.
 */
export const STEP = 400;
/** For a list that runs away: as much as a slow phone can draw without losing a frame that anybody would miss. */
const LONGEST_STEP = 3 * STEP;
const PAUSE_MS = 16;
/** In screens, beyond the one that is seen: at rest on either side, of a list that runs behind it and ahead. */
const AROUND = 1;
const BEHIND = 0.25;
const AHEAD = 1.75;
/** By the time its cards are there, a list that runs has gone on for so many looks. */
const LOOKS_AHEAD = 3;

/**
 * What is worth drawing of a long list that stands in a scroller: what is seen, and more where the reader goes. It grows
 * and goes step by step, so that a list that is thrown on a slow phone still has its frames.
 */
export function useDrawnStretch(list: RefObject<HTMLElement | null>): Stretch {
  // A list that opens shows its first screenful.
  const [drawn, setDrawn] = useState<Stretch>(() => ({ top: 0, bottom: screenMetrics.value.height }));
  const [steps] = useState(() => new Steps(drawn, (next) => startTransition(() => setDrawn(next))));

  useLayoutEffect(() => {
    const element = list.current as HTMLElement;
    const scroller = scrollerBetween(element, document.body);
    if (!scroller) throw new Error('A long list stands in no scroller');
    let cancelLook: Cancel | null = null;
    let before = 0;
    const look = () => {
      cancelLook = null;
      const { top: edge, height } = scroller.getBoundingClientRect();
      // A list that is hidden has no height, and keeps its cards.
      if (height === 0) return;
      const top = edge - element.getBoundingClientRect().top;
      const way = element.checkVisibility() ? top - before : 0;
      before = top;
      if (way !== 0) lookSoon();
      const screens = Math.abs(way) / height;
      if (screens > 1 / 6) hurryPastPictures();
      const ahead = Math.max(AHEAD, LOOKS_AHEAD * screens);
      const [above, below] = way === 0 ? [AROUND, AROUND] : way > 0 ? [BEHIND, ahead] : [ahead, BEHIND];
      steps.goTo({
        top: Math.round((top - above * height) / STEP) * STEP,
        bottom: Math.round((top + height + below * height) / STEP) * STEP,
      });
    };
    const lookSoon = () => {
      cancelLook ??= clock.after(LOOK_MS, look);
    };
    const follow = () => {
      // Several may stand in one scroller, each with its place, and one runs. To ask that lays the page out.
      if (!cancelLook && element.checkVisibility()) lookSoon();
    };
    const resized = new ResizeObserver(look);
    resized.observe(scroller);
    const grown = new ResizeObserver(() => {
      if (element.checkVisibility()) steps.reachTo(element.offsetHeight);
    });
    grown.observe(element);
    scroller.addEventListener('scroll', follow, { passive: true });
    // At rest those that are hidden may have got another place, and have time to draw it.
    scroller.addEventListener('scrollend', lookSoon, { passive: true });
    return () => {
      cancelLook?.();
      resized.disconnect();
      grown.disconnect();
      scroller.removeEventListener('scroll', follow);
      scroller.removeEventListener('scrollend', lookSoon);
    };
  }, [list, steps]);

  useEffect(() => steps.isDrawn(drawn), [steps, drawn]);
  useEffect(() => () => steps.stop(), [steps]);
  return drawn;
}

/** The way from what is drawn to what is wanted. Outside React, since looking at a list would draw it otherwise. */
export class Steps {
  private wanted: Stretch;
  private length = Number.POSITIVE_INFINITY;
  private cancelNext: Cancel | null = null;
  private isDrawing = false;

  constructor(
    public drawn: Stretch,
    private readonly draw: (next: Stretch) => void,
  ) {
    this.wanted = drawn;
  }

  goTo(wanted: Stretch): void {
    this.wanted = wanted;
    this.goOn();
  }

  /** The list is so long now: what a further page brings comes step by step, too. */
  reachTo(length: number): void {
    this.length = Math.max(screenMetrics.value.height, Math.ceil(length / STEP) * STEP);
    this.goOn();
  }

  isDrawn(drawn: Stretch): void {
    this.drawn = drawn;
    this.isDrawing = false;
    this.goOn();
  }

  stop(): void {
    this.cancelNext?.();
    this.cancelNext = null;
  }

  private goOn(): void {
    if (this.isDrawing || this.next === this.drawn) return;
    this.cancelNext ??= clock.after(PAUSE_MS, () => {
      this.cancelNext = null;
      const { next } = this;
      if (next === this.drawn) return;
      this.isDrawing = true;
      this.draw(next);
    });
  }

  private get next(): Stretch {
    const { drawn, wanted } = this;
    const bottom = Math.min(wanted.bottom, this.length);
    // Of a list that ends far above, or has become shorter, its end is wanted.
    const top = Math.min(wanted.top, bottom);
    return drawn.top === top && drawn.bottom === bottom ? drawn : nearer(drawn, { top, bottom });
  }
}

function nearer(drawn: Stretch, wanted: Stretch): Stretch {
  const isElsewhere = drawn.bottom < wanted.top || drawn.top > wanted.bottom;
  const middle = (wanted.top + wanted.bottom) / 2;
  if (isElsewhere) return { top: middle - LONGEST_STEP / 2, bottom: middle + LONGEST_STEP / 2 };
  const missing = Math.max(drawn.top - wanted.top, wanted.bottom - drawn.bottom);
  const step = Math.min(LONGEST_STEP, Math.max(STEP, missing / 2));
  const towards = (edge: number, end: number) => edge + Math.max(-step, Math.min(step, end - edge));
  return { top: towards(drawn.top, wanted.top), bottom: towards(drawn.bottom, wanted.bottom) };
}
