import { useCallback, useEffect, useRef, useState } from 'react';
import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { useHandle } from '@/core/state/react-binding';
import { hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import { failureText } from '../live/native-code';
import { NativeView } from '../native-view';
import type { VodViewToken } from './vod-playback-state';
import { VodPlayerController } from './vod-player-controller';
import { vodServiceProvider } from './vod-service';

/** A phone that has no player free just now, or says nothing, is asked again. */
const AGAIN_MS = 4000;

/**
 * The picture of one film. It fills whatever it stands in. It belongs into a surface (`shared/media/surfaces`), with no
 * ground of its own: a phone draws it beneath the web view, and whatever were painted here would hide it.
 */
export function VodCorePlayerWidget({ controller }: { readonly controller: VodViewToken }) {
  const bridge = useHandle(hostBridgeProvider);
  const service = useHandle(vodServiceProvider);
  const token = useRef(controller);
  const viewId = useRef<number | null>(null);
  const [native, setNative] = useState<VodPlayerController | null>(null);

  useEffect(() => {
    let isGone = false;
    let own: VodPlayerController | null = null;
    let cancel: Cancel = () => {};
    const create = async () => {
      const made = await VodPlayerController.create(bridge);
      if (isGone || own) return service.releaseNativeController(token.current, made);
      cancel();
      own = made;
      setNative(made);
    };
    const tryToCreate = () => {
      cancel = clock.after(AGAIN_MS, tryToCreate);
      create().catch((error) => {
        Log.e(`[VodCorePlayerWidget] 创建原生控制器失败 ${failureText(error)}`);
        if (error instanceof HostUnsupportedError) cancel();
      });
    };
    tryToCreate();
    return () => {
      isGone = true;
      cancel();
      if (own) void service.releaseNativeController(token.current, own);
    };
  }, [bridge, service]);

  const attach = useCallback(async () => {
    if (native && viewId.current !== null)
      await service.attachNativeController(token.current, native, viewId.current);
  }, [native, service]);

  useEffect(() => {
    if (token.current === controller) return;
    const change = async () => {
      const old = token.current;
      token.current = controller;
      await service.detachNativeController(old);
      await attach();
    };
    void change();
  }, [controller, service, attach]);

  return (
    native && (
      <NativeView
        type="vod_render_view"
        onCreated={(id) => {
          viewId.current = id;
          void attach();
        }}
      />
    )
  );
}
