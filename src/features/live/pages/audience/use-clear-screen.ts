import { type RefObject, useEffect, useRef, useState } from 'react';
import { AnimatedValue } from '@/core/motion/animated-value';
import { useContainer } from '@/core/state/react-binding';
import { followPan } from '@/uikit/gestures/follow-pan';
import { composerProvider } from '../../room/state/composer';

/** Pixels a second: slower than this, the finger has let go rather than thrown. */
const THROW = 80;
const CALM = 480;
const NEAR = 0.5;
/** A finger that slips there means a button. */
const BARS = '[data-layer="header"], [data-layer="bottomBar"]';

/** Where what was let go comes to rest: 0 for all there, `width` for the picture alone. */
export const restOf = (offset: number, speed: number, width: number): number =>
  (Math.abs(speed) >= THROW ? speed > 0 : offset >= width / 2) ? width : 0;

/** In milliseconds. */
export function timeTo(distance: number, speed: number): number {
  const pace = Math.abs(speed) >= THROW ? Math.abs(speed) : CALM;
  return Math.round(Math.min(520, Math.max(80, (1000 * distance) / (2 * pace))));
}

/** A finger pushes what lies over the picture out to the right, and back. `exit` brings it back without one. */
export function useClearScreen(stack: RefObject<HTMLElement | null>): {
  readonly isCleared: boolean;
  readonly exit: () => void;
} {
  const container = useContainer();
  const [isCleared, setIsCleared] = useState(false);
  const [offset] = useState(() => new AnimatedValue(0));
  const snap = useRef<(target: number, speed: number) => void>(() => {});

  useEffect(() => {
    const element = stack.current as HTMLElement;
    const stopWriting = offset.listen((value) => {
      element.style.setProperty('--aside', `${value}px`);
      element.toggleAttribute('data-aside', value > 0);
    });
    const settle = () => setIsCleared(offset.value > 0 && offset.value >= element.clientWidth - NEAR);
    snap.current = async (target, speed) => {
      const distance = Math.abs(target - offset.value);
      if (distance < NEAR) offset.set(target);
      else if (!(await offset.animateTo(target, timeTo(distance, speed)))) return;
      settle();
    };
    const stopFollowing = followPan(element, {
      axis: 'x',
      begin: ({ x }, from) =>
        (x > 0 || offset.value > 0) && !from.closest(BARS) && !container.read(composerProvider).isOpen,
      move: ({ x }) => {
        setIsCleared(false);
        offset.set(Math.min(element.clientWidth, Math.max(0, offset.value + x)));
      },
      end: ({ x }) => void snap.current(restOf(offset.value, x, element.clientWidth), x),
    });
    return () => {
      stopFollowing();
      stopWriting();
      offset.stop();
    };
  }, [container, stack, offset]);

  const exit = () => {
    setIsCleared(false);
    snap.current(0, -CALM);
  };
  return { isCleared, exit };
}
