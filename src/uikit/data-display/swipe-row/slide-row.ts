import { AnimatedValue } from '@/core/motion/animated-value';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';

/** A finger as fast as this, in pixels a second, opens or closes wherever it let go. */
const FLING = 280;
/** How much of its way a row still goes when it is pulled on. */
const DAMPING = 0.32;
/** The actions grow with it, up to this. */
const MOST = 1.2;

export interface Sliding {
  readonly row: HTMLElement;
  readonly front: HTMLElement;
  readonly actions: HTMLElement;
  /** How wide the actions are, in pixels. */
  readonly width: () => number;
  readonly isOpen: () => boolean;
  readonly settle: (isOpen: boolean) => void;
}

export interface RowSlide {
  /** `at once`: as it is when it is first drawn. */
  show(isOpen: boolean, how?: 'at once'): void;
  stop(): void;
}

/** Moves a row to the left over its actions, with the finger or by itself. */
export function slideRow({ row, front, actions, width, isOpen, settle }: Sliding): RowSlide {
  const place = new AnimatedValue(0);
  place.listen((x) => {
    front.style.transform = x === 0 ? '' : `translateX(${x}px)`;
    actions.style.width = `${Math.min(-x, width() * MOST)}px`;
  });
  let pulled = 0;
  const stop = followPan(row, {
    axis: 'x',
    hold: () => {
      const wasMoving = place.isMoving;
      place.stop();
      pulled = place.value;
      return wasMoving;
    },
    begin: ({ x }) => x < 0 || place.value < 0,
    move: ({ x }) => {
      pulled = Math.min(0, pulled + x);
      const beyond = Math.min(0, pulled + width());
      place.set(pulled - beyond * (1 - DAMPING));
    },
    end: ({ x }) => settle(Math.abs(x) > FLING ? x < 0 : place.value <= -width() / 2),
    cancel: () => settle(isOpen()),
  });
  return {
    show(isOpen, how) {
      const target = isOpen ? -width() : 0;
      if (how) place.set(target);
      else void place.animateTo(target, MvMotion.resolveDuration(mvMotion.slow), mvMotion.standard);
    },
    stop() {
      stop();
      place.stop();
    },
  };
}
