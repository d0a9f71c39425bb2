import { AnimatedValue } from '@/core/motion/animated-value';
import type { Curve } from '@/core/motion/cubic-bezier';

/**
 * Scrolls until `left` is 0: how far it still is, asked anew in each frame. So what gets its height on the way only makes
 * the rest of the way longer. A finger that comes down stops it; `arrived` tells whether something did.
 */
export function glideTo(scroller: HTMLElement, left: () => number, ms: number, curve: Curve) {
  const way = new AnimatedValue(0);
  const done = new AbortController();
  const stop = () => way.stop();
  for (const name of ['pointerdown', 'wheel'])
    scroller.addEventListener(name, stop, { passive: true, signal: done.signal });
  let before = 0;
  way.listen((now) => {
    const part = before >= 1 ? 1 : (now - before) / (1 - before);
    before = now;
    scroller.scrollTop += left() * Math.min(1, part);
  });
  const arrived = way.animateTo(1, ms, curve).finally(() => done.abort());
  return { arrived, stop };
}
