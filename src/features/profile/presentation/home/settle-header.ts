import { type Cancel, clock } from '@/core/async/clock';
import { AnimatedValue } from '@/core/motion/animated-value';
import { MvMotion, mvMotion, mvScale } from '@/uikit/foundation/theme/mv-theme';
import { isScrolling } from '@/uikit/gestures/is-scrolling';

/** In heights of the design. */
const NEAR = 28;
/** Longer than `isScrolling` remembers. */
const REST_MS = 110;

interface Header {
  /** Every finger that may scroll comes down on it. */
  readonly around: HTMLElement;
  readonly scroller: HTMLElement;
  /** So far the header can be scrolled away. */
  readonly extent: () => number;
  /** The page is pulled, or refreshes. */
  readonly isPulled: () => boolean;
}

/** A header that was left nearly open, or nearly gone, goes the rest of the way when everything has come to rest. */
export function settleHeader({ around, scroller, extent, isPulled }: Header): () => void {
  const place = new AnimatedValue(0);
  const stop = new AbortController();
  place.listen((top) => scroller.scrollTo({ top, behavior: 'instant' }));
  let isHeld = false;
  let cancelRest: Cancel = () => {};
  const rest = () => {
    if (isHeld || place.isMoving || isScrolling() || isPulled()) return;
    const at = scroller.scrollTop;
    const end = extent();
    const near = mvScale.height(NEAR);
    const target = at <= near ? 0 : at < end && end - at <= near ? end : at;
    if (Math.abs(target - at) <= 0.5) return;
    place.set(at);
    const time = MvMotion.resolveDuration(mvMotion.fast);
    void place.animateTo(target, time, MvMotion.resolveCurve(mvMotion.standard));
  };
  const on = { signal: stop.signal, passive: true };
  // The browser also tells of an end after each scroll by hand, and then perhaps never again.
  const restSoon = () => {
    cancelRest();
    cancelRest = clock.after(REST_MS, rest);
  };
  scroller.addEventListener('scrollend', restSoon, on);
  const hold = () => {
    isHeld = true;
    place.stop();
  };
  const letGo = (event: TouchEvent) => {
    isHeld = event.touches.length > 0;
    restSoon();
  };
  around.addEventListener('touchstart', hold, on);
  around.addEventListener('touchend', letGo, on);
  around.addEventListener('touchcancel', letGo, on);
  return () => {
    stop.abort();
    cancelRest();
    place.stop();
  };
}
