import { startTransition, useEffect, useState } from 'react';
import { nextFrame } from '@/core/async/after-frame';

/** The first screenful at once, then so many more each frame that none of them is late. */
const FIRST = 12;
const STEP = 12;

/**
 * How many of a page's rows to draw now. A page that opens draws its frame first and its rows after, a few at a time,
 * so that it keeps moving while it fills.
 */
export function useGradualRows(total: number): number {
  const [drawn, setDrawn] = useState(FIRST);
  const isDone = drawn >= total;
  useEffect(() => {
    if (isDone) return;
    let isWanted = true;
    void nextFrame().then(() => isWanted && startTransition(() => setDrawn(drawn + STEP)));
    return () => {
      isWanted = false;
    };
  }, [drawn, isDone]);
  return Math.min(drawn, total);
}
