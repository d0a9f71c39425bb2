import { AnimatedValue } from '@/core/motion/animated-value';
import { settleCurve } from '@/core/motion/settle-curve';
import type { Axis } from './vector';

/** A throw slows down to a third of its speed in this time. */
const SLOW_DOWN_MS = 325;
/** It is as good as at rest after so many times that. */
const TIMES = 10;

/**
 * Scrolls an element for a finger that the browser doesn't follow, since something else had it first. Onwards in the
 * content is positive.
 */
export class HandScroll {
  private readonly place: AnimatedValue;

  constructor(
    private readonly scroller: HTMLElement,
    private readonly axis: Axis = 'y',
  ) {
    this.place = new AnimatedValue(this.at);
    this.place.listen((place) => {
      scroller.scrollTo({ [axis === 'x' ? 'left' : 'top']: place, behavior: 'instant' });
      // At either end the way is over.
      if (this.place.isMoving && place !== this.within(place)) this.place.stop();
    });
  }

  get isMoving(): boolean {
    return this.place.isMoving;
  }

  /** How far it is from its start. */
  get at(): number {
    return this.axis === 'x' ? this.scroller.scrollLeft : this.scroller.scrollTop;
  }

  /** Answers how much of the way was left over. */
  by(pixels: number): number {
    const wanted = this.at + pixels;
    this.place.set(this.within(wanted));
    return wanted - this.place.value;
  }

  /** Runs out after a throw of so many pixels a second. */
  fling(speed: number): void {
    const way = (speed * SLOW_DOWN_MS) / 1000;
    void this.place.animateTo(this.place.value + way, SLOW_DOWN_MS * TIMES, settleCurve(TIMES));
  }

  stop(): void {
    this.place.stop();
  }

  private within(place: number): number {
    const { scrollWidth, clientWidth, scrollHeight, clientHeight } = this.scroller;
    const end = this.axis === 'x' ? scrollWidth - clientWidth : scrollHeight - clientHeight;
    return Math.max(0, Math.min(end, place));
  }
}
