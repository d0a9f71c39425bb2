import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { appLifecycleChannel } from '@/host/channels/app-lifecycle';
import { backKeyChannel } from '@/host/channels/back-key';
import { packageInfoChannel } from '@/host/channels/package-info';
import { screenOrientationChannel } from '@/host/channels/screen-orientation';
import { type WindowInsets, windowInsetsChannel } from '@/host/channels/window-insets';
import { followHostLifecycle } from '@/host/follow-host-lifecycle';
import type { HostBridge } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { fetchAfterFirstPage } from './after-first-page';

/** Lets the app know what only its host knows. Nothing waits for it, and a host that can't tell is no failure. */
export function connectHost(bridge: HostBridge, container: Container): void {
  const unknown = (error: unknown) => Log.w('[Host] 部分宿主信息不可用', error);
  bridge.invoke(screenOrientationChannel, 'keepPortrait').catch(unknown);
  followHostLifecycle(bridge, container.handle(appLifecycleProvider)).catch(unknown);
  const packageInfo = bridge.invoke(packageInfoChannel, 'read');
  packageInfo.catch(unknown);
  // The first page has nothing to ask the service, so the code for that comes while it is shown.
  void fetchAfterFirstPage(() => import('@/core/network/api-http-client')).then(({ apiHttpClientProvider }) =>
    container.handle(apiHttpClientProvider).refreshUserAgent(packageInfo),
  );
  bridge.listen(backKeyChannel, 'pressed', () => {
    // While another app is in front, the camera for one, the key is that app's.
    if (container.read(inForegroundProvider)) void container.read(goRouterProvider).back();
  });
  bridge.listen(windowInsetsChannel, 'changed', applyInsets);
  bridge.invoke(windowInsetsChannel, 'read').then(applyInsets, unknown);
}

/** The frame measures its own safe area from these properties; the keyboard is nobody's but the host's to know. */
function applyInsets({ top, bottom, keyboard }: WindowInsets): void {
  const { style } = document.documentElement;
  style.setProperty('--mv-safe-top', `max(env(safe-area-inset-top, 0px), ${top}px)`);
  style.setProperty('--mv-safe-bottom', `max(env(safe-area-inset-bottom, 0px), ${bottom}px)`);
  screenMetrics.set({ keyboardInset: keyboard });
}

export function closeApp(bridge: HostBridge): void {
  bridge.invoke(appLifecycleChannel, 'close').catch((error) => Log.w('[Host] 无法关闭应用', error));
}
