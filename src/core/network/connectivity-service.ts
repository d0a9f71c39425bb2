import { provide } from '../state/provider';

/** What the device says of its network connection. Only a clear "none" counts as offline. */
export class ConnectivityService {
  async hasConnection(): Promise<boolean> {
    return globalThis.navigator?.onLine !== false;
  }
}

export const connectivityServiceProvider = provide(
  'connectivityServiceProvider',
  () => new ConnectivityService(),
  { keep: 'app' },
);
