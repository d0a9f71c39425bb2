import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import { deferred } from '@/core/async/deferred';
import { MvPullToRefreshController } from '@/uikit/pull-to-refresh/mv-pull-to-refresh-controller';

const SLOP_PX = 4;

/** A pull that lets the user go: the indicator closes when they scroll on or do something else, and the work goes on. */
export function useProfilePull(root: RefObject<HTMLElement | null>, read: () => Promise<unknown>) {
  const [pull] = useState(() => new MvPullToRefreshController());
  const letGo = useRef(() => {});
  const refresh = () => {
    const isLeft = deferred<void>();
    letGo.current = isLeft.resolve;
    return Promise.race([read(), isLeft.promise]);
  };
  const dismiss = useCallback(() => {
    letGo.current();
    pull.dismissActivePull();
  }, [pull]);
  useEffect(() => {
    const stop = new AbortController();
    const follow = ({ target }: Event) => {
      if (pull.isLoading && target instanceof Element && target.scrollTop > SLOP_PX) letGo.current();
    };
    root.current?.addEventListener('scroll', follow, { capture: true, passive: true, signal: stop.signal });
    return () => stop.abort();
  }, [root, pull]);
  return { pull, refresh, dismiss };
}
