import { SingleFlight } from '../async/single-flight';
import { randomUrlSafeText } from '../crypto/random-url-safe-text';
import { provide } from '../state/provider';
import { type SecureStore, secureStoreProvider } from './secure-store';

const INSTALLATION_ID = 'device_installation_id';

/** Tokens, saved sessions and this installation's identity. */
export class SecureStorageService implements SecureStore {
  private readonly creation = new SingleFlight();

  constructor(private readonly store: SecureStore) {}

  read(key: string): Promise<string | null> {
    return this.store.read(key);
  }

  write(key: string, value: string): Promise<void> {
    return this.store.write(key, value);
  }

  delete(key: string): Promise<void> {
    return this.store.delete(key);
  }

  /** What the server knows this installation by: made once, the same for all who ask while it is being made. */
  getOrCreateDeviceInstallationId(): Promise<string> {
    return this.creation.run(INSTALLATION_ID, async () => {
      const existing = await this.read(INSTALLATION_ID);
      if (existing) return existing;
      const created = randomUrlSafeText(32);
      await this.write(INSTALLATION_ID, created);
      return created;
    });
  }
}

export const secureStorageServiceProvider = provide(
  'secureStorageServiceProvider',
  (ref) => new SecureStorageService(ref.handle(secureStoreProvider)),
  { keep: 'app' },
);
