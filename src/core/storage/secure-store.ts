import { provide } from '../state/provider';

/** The device's place for secrets: texts by key, encrypted at rest. Whatever goes wrong reaches the caller. */
export interface SecureStore {
  read(key: string): Promise<string | null>;
  write(key: string, value: string): Promise<void>;
  delete(key: string): Promise<void>;
}

/** Secrets that end with the page: where nothing can be encrypted, and in tests. */
export class MemorySecureStore implements SecureStore {
  private readonly values = new Map<string, string>();

  async read(key: string): Promise<string | null> {
    return this.values.get(key) ?? null;
  }

  async write(key: string, value: string): Promise<void> {
    this.values.set(key, value);
  }

  async delete(key: string): Promise<void> {
    this.values.delete(key);
  }
}

export const secureStoreProvider = provide<SecureStore>(
  'secureStoreProvider',
  () => {
    throw new Error('secureStoreProvider must be overridden at the entry point');
  },
  { keep: 'app' },
);
