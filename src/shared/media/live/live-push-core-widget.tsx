/*
 * Shows a native view and lets the live service draw the anchor's local preview in it. The view's
 * id goes into a ref when it is created, and binding follows a frame later, again on each resume.
 */
import { useRef } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { useHandle, useListen } from '@/core/state/react-binding';
import { NativeView } from '../native-view';
import { liveServiceProvider } from './live-service';

/** What the anchor's camera sees. */
export function LivePushCoreWidget() {
  const service = useHandle(liveServiceProvider);
  const bound = useRef<number | null>(null);

  const bindAfterFrame = (viewId: number) =>
    afterFrame(() => {
      // By now the view may have been disposed of or replaced, and an id that is no longer current
      // must not be bound.
      if (bound.current === viewId) void service.bindAnchorLocalPreviewSurface(viewId);
    });

  // While the app was away the host may have taken the picture out of its view.
  useListen(appLifecycleProvider, (state) => {
    if (state === 'resumed' && bound.current !== null) bindAfterFrame(bound.current);
  });

  return (
    <NativeView
      type="v2_live_view_factory"
      onCreated={(viewId) => {
        bound.current = viewId;
        bindAfterFrame(viewId);
      }}
      onDisposed={(viewId) => {
        bound.current = null;
        service.unbindAnchorLocalPreviewSurface(viewId);
      }}
    />
  );
}
