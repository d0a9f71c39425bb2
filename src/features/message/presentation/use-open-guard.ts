import { useCallback, useRef } from 'react';
import { Deadline } from '@/core/async/deadline';

const AGAIN_MS = 800;

/** Lets one of several things open at a time: what is tapped within 800 ms of the last that opened does nothing. */
export function useOpenGuard(): (open: () => unknown) => void {
  const next = useRef(Deadline.at(0));
  return useCallback((open) => {
    if (!next.current.isOver) return;
    next.current = Deadline.in(AGAIN_MS);
    void open();
  }, []);
}
