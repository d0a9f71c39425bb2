/*
 * Lets a component follow a chosen part of one film's state. The service's news makes React take a
 * new snapshot, and the kept selection is replaced only when its content differs.
 */
import { useCallback, useRef, useSyncExternalStore } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { hasSameContent } from '@/core/state/same-content';
import type { VodPlaybackState, VodViewToken } from './vod-playback-state';
import { vodServiceProvider } from './vod-service';

/** What `select` takes of a film's state; only its change draws the component again. */
export function useVodState<S>(token: VodViewToken, select: (state: VodPlaybackState) => S): S {
  const service = useHandle(vodServiceProvider);
  const subscribe = useCallback((tell: () => void) => service.listen(tell, token), [service, token]);
  const last = useRef<S | null>(null);
  // React compares snapshots by identity: a `select` that builds a new object each time would draw
  // without end if the old one weren't handed back.
  const snapshot = () => {
    const selected = select(service.stateOf(token));
    if (!hasSameContent(last.current, selected)) last.current = selected;
    return last.current as S;
  };
  return useSyncExternalStore(subscribe, snapshot, snapshot);
}
