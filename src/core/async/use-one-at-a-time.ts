import { useCallback, useRef, useState } from 'react';

/**
 * For a button that does something once: busy from the tap to the end, whatever fails. Taps in between do nothing.
 *
 *     const [isSaving, save] = useOneAtATime(() => address.save());
 *     <MvButton loading={isSaving} onClick={save}>…
 */
export function useOneAtATime<Given extends unknown[]>(
  act: (...given: Given) => Promise<unknown>,
): readonly [isBusy: boolean, run: (...given: Given) => Promise<void>] {
  const newest = useRef(act);
  newest.current = act;
  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);
  const run = useCallback(async (...given: Given) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    try {
      await newest.current(...given);
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  }, []);
  return [isBusy, run];
}
