/*
 * Lends the service a native view to play in, from its creation to its disposal, and renders anew
 * when the service's frame state changes.
 */
import { type ReactNode, useCallback, useSyncExternalStore } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { NativeView } from '../native-view';
import { liveServiceProvider } from './live-service';

/** The stream that the live service pulls. The cover lies over it until there is a picture. */
export function LivePullCoreWidget({ cover }: { readonly cover?: ReactNode }) {
  const service = useHandle(liveServiceProvider);
  // Stays the same function between renders; a new one would make React unsubscribe and subscribe
  // again each time.
  const subscribe = useCallback(
    (tell: () => void) => service.audienceVideoFrameChanges.listen(tell),
    [service],
  );
  const hasFrame = useSyncExternalStore(subscribe, () => service.hasAudienceVideoFrame);
  return (
    <>
      <NativeView
        type="v2_live_view_factory"
        onCreated={(viewId) => service.bindAudiencePlaybackSurface(viewId)}
        onDisposed={(viewId) => service.unbindAudiencePlaybackSurface(viewId)}
      />
      {!hasFrame && cover}
    </>
  );
}
