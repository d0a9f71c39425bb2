/**
 * Where a row of pages stands, for all that shows it: the pager that moves them, the tab bar above, dots below.
 * Tabs and pages share one, so that a swipe moves the tabs' indicator and a tap on a tab moves the pages.
 */
import { AnimatedValue } from '@/core/motion/animated-value';
import type { Curve } from '@/core/motion/cubic-bezier';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';

export class PagerController {
  /** Moves through fractions on the way from one page to the next. What follows it writes to elements. */
  readonly position: AnimatedValue;
  private current: number;
  private previous: number;
  private changing = false;
  private readonly listeners = new Set<() => void>();

  constructor(initialIndex = 0) {
    this.position = new AnimatedValue(initialIndex);
    this.current = initialIndex;
    this.previous = initialIndex;
  }

  /** The page that is shown, or that the pages are on their way to once the finger has let go. */
  get index(): number {
    return this.current;
  }

  get previousIndex(): number {
    return this.previous;
  }

  /** On the way from `previousIndex` to `index` by a call, as after a tap on a tab; not by a finger. */
  get isIndexChanging(): boolean {
    return this.changing;
  }

  /** Tells changes of `index` and `isIndexChanging`. */
  readonly listen = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

  jumpTo(index: number): void {
    this.position.set(index);
    this.become(index, false);
  }

  /** Answers true when it arrived, false when something else took over on the way. */
  async animateTo(
    index: number,
    ms: number = mvMotion.slow,
    curve: Curve = mvMotion.standard,
  ): Promise<boolean> {
    const time = MvMotion.resolveDuration(ms);
    this.become(index, this.position.value !== index && time > 0);
    const hasArrived = await this.position.animateTo(index, time, MvMotion.resolveCurve(curve));
    if (hasArrived) this.become(index, false);
    return hasArrived;
  }

  /** A finger holds the pages. */
  drag(position: number): void {
    this.position.set(position);
    this.become(this.current, false);
  }

  /** The finger let go, and the pages run out to this one. */
  settle(index: number, ms: number, curve: Curve): Promise<boolean> {
    const arrival = this.position.animateTo(
      index,
      MvMotion.resolveDuration(ms),
      MvMotion.resolveCurve(curve),
    );
    // Told last: who hears of it may send the pages elsewhere.
    this.become(index, false);
    return arrival;
  }

  private become(index: number, isChanging: boolean): void {
    if (index === this.current && isChanging === this.changing) return;
    if (index !== this.current) this.previous = this.current;
    this.current = index;
    this.changing = isChanging;
    for (const tell of [...this.listeners]) tell();
  }
}
