import { useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';

const two = (number: number) => String(Math.trunc(number)).padStart(2, '0');

/** 26:05:09; of the last second the whole counts as none. */
export const formatTimeLeft = (ms: number) =>
  [ms / 3_600_000, (ms / 60_000) % 60, (ms / 1000) % 60].map((part) => two(Math.max(0, part))).join(':');

/** Until the text is another. Timers aren't exact, and where one second meets the next, two countdowns would differ. */
export const untilNextText = (leftMs: number) => (leftMs % 1000) + 20;

/** How long it is until then, told anew with each second. Without a moment there is none left. */
export function useTimeLeft(until: number | null): string {
  const leftNow = () => formatTimeLeft(Math.max(0, (until ?? 0) - clock.now()));
  const [, draw] = useState(0);
  useEffect(() => {
    if (until === null) return;
    let cancel = () => {};
    const tick = () => {
      draw((count) => count + 1);
      const left = until - clock.now();
      if (left > 0) cancel = clock.after(untilNextText(left), tick);
    };
    tick();
    return () => cancel();
  }, [until]);
  return leftNow();
}
