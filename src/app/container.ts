/*
 * Builds the container that the app runs in. Stores, bridge and connectivity come from the opened
 * host, the router is a page stack that begins at the splash, and the features' connections join
 * them. The stack starts with the splash route alone and gets the other ways as a promise, so
 * their code needn't be there when it is made.
 */
import { deviceConnectivityProvider } from '@/core/network/device-connectivity';
import { Container, type Override, override } from '@/core/state/container';
import { preferencesStoreProvider } from '@/core/storage/preferences-store';
import { secureStoreProvider } from '@/core/storage/secure-store';
import { splashPageRoute } from '@/features/home/splash-page-route';
import { hostBridgeProvider } from '@/host/host-bridge';
import { hostConnectivity } from '@/host/host-connectivity';
import type { OpenedHost } from '@/host/open-host';
import { goRouterProvider } from '@/router/go-router-provider';
import { PageStack } from '@/router/page-stack';
import { currentUserIdProvider } from '@/shared/providers/current-user-id';
import { fetchRestOfApp } from './after-first-page';
import { closeApp } from './connect-host';

/** What shared parts need of features, connected in one file for each feature. */
const connections = Object.values(
  import.meta.glob<{ connections: readonly Override[] }>('./connections/*.ts', { eager: true }),
).flatMap((file) => file.connections);

/**
 * The host has to be open already, as its stores are handed over as they are.
 */
export function createContainer(host: OpenedHost, onError: (error: unknown) => void): Container {
  return new Container({
    onError,
    account: currentUserIdProvider,
    overrides: [
      override(preferencesStoreProvider, () => host.preferences),
      override(secureStoreProvider, () => host.secureStore),
      override(hostBridgeProvider, () => host.bridge),
      override(deviceConnectivityProvider, () => hostConnectivity(host.bridge)),
      override(
        goRouterProvider,
        ({ container }) =>
          new PageStack({
            container,
            start: '/splash',
            routes: [splashPageRoute],
            allWays: fetchRestOfApp().then((rest) => rest.allWays(container)),
            // A function, so that the app closes when the stack calls it and not while the stack
            // is being built.
            leaveApp: () => closeApp(host.bridge),
            pageMs,
          }),
      ),
      ...connections,
    ],
  });
}

/** Read from the style sheet, which the start has anyway, as it hasn't the tokens' code. The build may write seconds. */
function pageMs(): number {
  const time = getComputedStyle(document.documentElement).getPropertyValue('--mv-motion-slow');
  // Both units end in 's', so the test is for 'ms': '300ms' gives 300 × 1 and '0.3s' gives 0.3 ×
  // 1000, both 300. `parseFloat` stops at the unit by itself.
  return Number.parseFloat(time) * (time.endsWith('ms') ? 1 : 1000);
}
