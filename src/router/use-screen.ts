import { createContext, useContext, useEffect, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import type { BackGuard, Entry } from './entry';
import type { ScreenContext } from './screen-context';

/** The entry that a component is drawn in. */
export const EntryContext = createContext<Entry | null>(null);

function useEntry(): Entry {
  const entry = useContext(EntryContext);
  if (!entry) throw new Error('This component belongs to no screen');
  return entry;
}

/** The screen that a component belongs to: its page, or the overlay that it is drawn in. */
export function useScreen(): ScreenContext {
  return useEntry().screen;
}

/** True while another page lies over this one or another tab is open: then animations and videos rest. */
export function useCovered(): boolean {
  const { screen } = useEntry();
  return useSyncExternalStore(screen.navigator.subscribe, () => screen.isCovered);
}

/** Nothing lies over this screen, no sheet and no dialog either. */
export function useOnTop(): boolean {
  const { screen } = useEntry();
  return useSyncExternalStore(screen.navigator.subscribe, () => screen.isOnTop);
}

/** Has a say when the user presses back on this screen. */
export function useBackGuard(guard: BackGuard): void {
  useGuard(guard, false);
}

/**
 * Asks before the user loses what they have on this screen: at a press on back, and when they follow a link or a notice
 * that takes all open pages away.
 */
export function useLossGuard(guard: BackGuard): void {
  useGuard(guard, true);
}

function useGuard(guard: BackGuard, guardsLoss: boolean): void {
  const { screen } = useEntry();
  const newest = useRef(guard);
  newest.current = guard;
  useEffect(() => screen.guardBack((top) => newest.current(top), guardsLoss), [screen, guardsLoss]);
}

/**
 * Follows the way of this screen in (0 to 1) and out (back to 0), once before the first paint and then at every
 * frame. `apply` writes to elements. While a finger holds the screen (`isHeld`), either may follow.
 */
export function useProgress(apply: (progress: number, isLeaving: boolean, isHeld: boolean) => void): void {
  const entry = useEntry();
  const newest = useRef(apply);
  newest.current = apply;
  useLayoutEffect(() => {
    const tell = (value: number) => newest.current(value, entry.isLeaving, entry.isHeld);
    tell(entry.progress.value);
    return entry.progress.listen(tell);
  }, [entry]);
}
