import type { Container } from '../../../state/container';
import { secureStorageServiceProvider } from '../../../storage/secure-storage-service';

/** Names this installation, to which the service ties the session that it gives out. */
export async function deviceHeader(container: Container): Promise<Readonly<Record<string, string>>> {
  const storage = container.read(secureStorageServiceProvider);
  return { 'x-app-device-id': await storage.getOrCreateDeviceInstallationId() };
}

export interface AsUser {
  /** Of a session that isn't the active one yet. Such a request is nobody else's: it is never renewed or repeated. */
  readonly accessToken?: string;
}

/** For rows that can also be asked for somebody who is only about to be signed in. */
export const asUser = {
  headers: ({ accessToken }: AsUser) => (accessToken ? { authorization: accessToken } : undefined),
  flags: ({ accessToken }: AsUser) => (accessToken ? { skipAuthRefresh: true } : undefined),
};
