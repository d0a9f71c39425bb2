import { type Cancel, clock } from '@/core/async/clock';
import { AnimatedValue } from '@/core/motion/animated-value';
import { settleCurve } from '@/core/motion/settle-curve';
import { h } from '@/uikit/foundation/design-units';
import { MvMotion, mvMotion, mvScale } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';

/** All in design units: how high an item is, and the drum that the items lie on. */
const ITEM = 40;
const RADIUS = 121;
/** The items stand a little closer than they are high. */
const SQUEEZE = 1.05;
const DEGREES = (ITEM / SQUEEZE / RADIUS) * (180 / Math.PI);
/** Beyond the edge of the drum there is nothing to see. */
const LAST_SEEN = 4;
/** How much paler an item is that isn't in the middle. */
const PALER = 0.55;
/** A throw runs on for what it does in this time. */
const RUN_ON_MS = 160;
const SPIN_MS = 600;
/** A scrolling that has paused for so long is over. */
const SCROLL_PAUSE_MS = 120;

export interface WheelTurning {
  /** Jumps to an item, unless the wheel is there or on its way. */
  show(index: number, count: number): void;
  turnTo(index: number): void;
  stop(): void;
}

/** Turns the element's children like a wheel and tells each that comes to the middle. */
export function turnWheel(wheel: HTMLElement, tell: (index: number) => void): WheelTurning {
  const place = new AnimatedValue(-1);
  let count = 0;
  let told = -1;
  let cancelSettling: Cancel = () => {};

  const within = (index: number) => Math.min(count - 1, Math.max(0, index));
  const paint = () => {
    for (const [at, item] of ([...wheel.children] as HTMLElement[]).entries()) {
      const away = at - place.value;
      const degrees = away * DEGREES;
      item.style.visibility = Math.abs(away) > LAST_SEEN ? 'hidden' : 'visible';
      item.style.transform = `translateZ(${h(-RADIUS)}) rotateX(${-degrees}deg) translateZ(${h(RADIUS)})`;
      // The more an item turns away, the less light falls on it.
      const light = Math.cos((degrees * Math.PI) / 180);
      item.style.opacity = String(light * (1 - PALER * Math.min(1, Math.abs(away))));
    }
  };
  const turnTo = (index: number, speed = 0, ms: number = mvMotion.slow) => {
    const target = within(Math.round(index));
    const way = target - place.value;
    const curve = settleCurve(way === 0 ? 0 : (speed * (ms / 1000)) / way);
    void place.animateTo(target, MvMotion.resolveDuration(ms), curve);
  };
  const turnBy = (pixels: number) => place.set(within(place.value + pixels / mvScale.height(ITEM)));

  place.listen((value) => {
    paint();
    const middle = within(Math.round(value));
    if (middle === told) return;
    told = middle;
    tell(middle);
  });
  const stopPan = followPan(wheel, {
    axis: 'y',
    hold: () => {
      const wasMoving = place.isMoving;
      place.stop();
      return wasMoving;
    },
    move: ({ y }) => turnBy(-y),
    end: ({ y }) => {
      const speed = -y / mvScale.height(ITEM);
      turnTo(place.value + (speed * RUN_ON_MS) / 1000, speed, SPIN_MS);
    },
  });
  const scroll = (event: WheelEvent) => {
    event.preventDefault();
    turnBy(event.deltaY);
    cancelSettling();
    cancelSettling = clock.after(SCROLL_PAUSE_MS, () => turnTo(place.value));
  };
  wheel.addEventListener('wheel', scroll, { passive: false });

  return {
    show(index, length) {
      count = length;
      // It may be running to an item that is no longer there.
      if (index !== told || place.target >= length) {
        told = index;
        place.set(index);
      }
      paint();
    },
    turnTo,
    stop() {
      stopPan();
      place.stop();
      cancelSettling();
      wheel.removeEventListener('wheel', scroll);
    },
  };
}
