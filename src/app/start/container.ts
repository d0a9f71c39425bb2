/*
 * Builds the container that the app runs on: the host's stores, bridge, connectivity and files are
 * put behind their providers, and the page stack is made within it. The stack starts with the
 * splash page as its only route. The other ways are handed to it as a promise, which is fulfilled
 * after the first page has been seen.
 */
import { deviceConnectivityProvider } from '@/core/network/device-connectivity';
import { Container, override } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { preferencesStoreProvider } from '@/core/storage/preferences-store';
import { secureStoreProvider } from '@/core/storage/secure-store';
import { splashPageRoute } from '@/features/home/splash-page-route';
import { currentVisitProvider } from '@/features/live/room/visit/current-visit';
import { hostBridgeProvider } from '@/host/host-bridge';
import { hostConnectivity } from '@/host/host-connectivity';
import { hostFiles } from '@/host/host-files';
import type { OpenedHost } from '@/host/open-host';
import { goRouterProvider } from '@/router/go-router-provider';
import { PageStack } from '@/router/page-stack';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { connectionsProvider } from '@/shared/ports/port';
import { fetchAllConnections, fetchRestOfApp } from './after-first-page';
import { closeApp } from './connect-host';

/**
 * The host must be open already, since its stores are handed over as they are.
 */
export function createContainer(host: OpenedHost, onError: (error: unknown) => void): Container {
  return new Container({
    onError,
    account: currentUserIdProvider,
    visit: currentVisitProvider,
    overrides: [
      override(preferencesStoreProvider, () => host.preferences),
      override(secureStoreProvider, () => host.secureStore),
      override(hostBridgeProvider, () => host.bridge),
      override(deviceConnectivityProvider, () => hostConnectivity(host.bridge)),
      override(deviceFilesProvider, () => hostFiles(host.bridge)),
      override(
        goRouterProvider,
        ({ container }) =>
          new PageStack({
            container,
            start: '/splash',
            routes: [splashPageRoute],
            allWays: fetchRestOfApp().then((rest) => rest.allWays(container)),
            // The stack needs to know nothing of the host; if closing fails, `closeApp` logs it.
            leaveApp: () => closeApp(host.bridge),
            pageMs,
          }),
      ),
      override(connectionsProvider, () => fetchAllConnections),
    ],
  });
}

/** Read from the style sheet, which the start has anyway, as it hasn't the tokens' code. The build may write seconds. */
function pageMs(): number {
  // The stack gets this function itself, not its result, so the style is read when the stack calls
  // it.
  const time = getComputedStyle(document.documentElement).getPropertyValue('--mv-motion-slow');
  // `parseFloat` stops at the unit: `300ms` gives 300 × 1, and `.3s` gives 0.3 × 1000, which is
  // 300 as well.
  return Number.parseFloat(time) * (time.endsWith('ms') ? 1 : 1000);
}
