import { useEffect, useRef } from 'react';
import { Log } from '@/core/log/log';
import { useHandle } from '@/core/state/react-binding';
import { type NativeViewType, nativeViewsChannel } from '@/host/channels/native-views';
import { hostBridgeProvider } from '@/host/host-bridge';

export interface NativeViewProps {
  readonly type: NativeViewType;
  /** The host's view stands; pictures can be shown in it under this id. */
  readonly onCreated: (viewId: number) => void;
  /** It has gone. Not told for one that never stood. */
  readonly onDisposed?: ((viewId: number) => void) | undefined;
}

/** A place that the host fills with a picture that plays. It is as large as what it stands in, and lets touches pass. */
export function NativeView({ type, onCreated, onDisposed }: NativeViewProps) {
  const bridge = useHandle(hostBridgeProvider);
  const element = useRef<HTMLDivElement>(null);
  const newest = useRef({ onCreated, onDisposed });
  newest.current = { onCreated, onDisposed };

  useEffect(() => {
    let isGone = false;
    let viewId: number | null = null;
    const open = async () => {
      const id = await bridge.invoke(nativeViewsChannel, 'create', { type });
      if (isGone || !element.current)
        return bridge.invoke(nativeViewsChannel, 'destroyRenderView', { viewId: id });
      viewId = id;
      element.current.dataset.nativeView = String(id);
      newest.current.onCreated(id);
    };
    open().catch((error) => Log.e('[NativeView] no view', error));
    return () => {
      isGone = true;
      if (viewId === null) return;
      newest.current.onDisposed?.(viewId);
      bridge
        .invoke(nativeViewsChannel, 'destroyRenderView', { viewId })
        .catch((error) => Log.w('[NativeView] destroyRenderView', error));
    };
  }, [bridge, type]);

  return (
    <div
      ref={element}
      style={{ position: 'absolute', inset: 0, overflow: 'hidden', pointerEvents: 'none' }}
    />
  );
}
