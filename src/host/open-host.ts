import { withTimeOut } from '@/core/async/time-out';
import type { PreferencesStore } from '@/core/storage/preferences-store';
import type { SecureStore } from '@/core/storage/secure-store';
import { secureStoreChannel } from './channels/secure-store';
import { HostBridge, type HostTransport } from './host-bridge';
import type { HostPort } from './native-transport';
import { openPreferences } from './open-preferences';

/** Every request to the service waits for a token. */
const MOST_SECRET_MS = 10_000;

/** What the start puts into the container. */
export interface OpenedHost {
  readonly bridge: HostBridge;
  readonly preferences: PreferencesStore;
  readonly secureStore: SecureStore;
}

/** Finds the native application around the page, or what stands in for it in a browser. */
export async function openHost(): Promise<OpenedHost> {
  const port = findHostPort();
  const bridge = new HostBridge(await (port ? native(port) : standIn()));
  return { bridge, preferences: await openPreferences(bridge), secureStore: secureStoreOf(bridge) };
}

/** The native application's port, if there is one. */
export function findHostPort(page: object = globalThis): HostPort | null {
  const port = (page as { morvaneHost?: Partial<HostPort> | null }).morvaneHost;
  return typeof port?.postMessage === 'function' ? (port as HostPort) : null;
}

async function native(port: HostPort): Promise<HostTransport> {
  const { NativeTransport } = await import('./native-transport');
  return new NativeTransport(port);
}

async function standIn(): Promise<HostTransport> {
  const [{ StandIn }] = await Promise.all([
    import('./browser/stand-in'),
    // Fetched before anybody waits for the preferences: a slow line is no device that can't be read.
    import('./browser/answers/preferences'),
  ]);
  return new StandIn();
}

function secureStoreOf(bridge: HostBridge): SecureStore {
  const inTime = <T>(answer: Promise<T>) => withTimeOut(answer, MOST_SECRET_MS);
  return {
    read: (key) => inTime(bridge.invoke(secureStoreChannel, 'read', { key })),
    write: (key, value) => inTime(bridge.invoke(secureStoreChannel, 'write', { key, value })),
    delete: (key) => inTime(bridge.invoke(secureStoreChannel, 'delete', { key })),
  };
}
