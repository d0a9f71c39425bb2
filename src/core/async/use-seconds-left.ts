import { useEffect, useState } from 'react';
import { type Cancel, clock } from './clock';
import type { Deadline } from './deadline';

/** Whole seconds until then, 0 when it is over or there is none. Draws the component with each of them. */
export function useSecondsLeft(end: Deadline | null): number {
  const [, draw] = useState(0);
  useEffect(() => {
    let cancel: Cancel = () => {};
    const tick = () => {
      draw((count) => count + 1);
      if (end && !end.isOver) cancel = clock.after(end.left % 1000 || 1000, tick);
    };
    tick();
    return () => cancel();
  }, [end]);
  return end ? Math.ceil(end.left / 1000) : 0;
}
