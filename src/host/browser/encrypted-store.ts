/**
 * Secrets in a browser: an IndexedDB database that holds ciphertext alone, and the key for it as an object that the
 * browser lets nobody export. Each write takes a fresh initialisation vector, and each value is bound to its own key,
 * so that one can't be put in another's place.
 */
import { SerialQueue } from '@/core/async/serial-queue';
import { Log } from '@/core/log/log';
import type { SecureStore } from '@/core/storage/secure-store';

const CIPHER = 'AES-GCM';
const KEYS = 'keys';
const VALUES = 'values';

interface Sealed {
  readonly iv: Uint8Array<ArrayBuffer>;
  readonly data: ArrayBuffer;
}

interface Vault {
  readonly database: IDBDatabase;
  readonly key: CryptoKey;
}

export class EncryptedStore implements SecureStore {
  private vault: Promise<Vault> | null = null;
  /** Encrypting takes a moment: without a queue a later write could be overtaken by an earlier one. */
  private readonly queue = new SerialQueue();

  constructor(private readonly name: string) {}

  read(key: string): Promise<string | null> {
    return this.queue.add(async () => {
      const vault = await this.open();
      const values = vault.database.transaction(VALUES).objectStore(VALUES);
      const sealed: Sealed | undefined = await resultOf(values.get(key));
      if (!sealed) return null;
      try {
        const plain = await crypto.subtle.decrypt(cipher(sealed.iv, key), vault.key, sealed.data);
        return new TextDecoder().decode(plain);
      } catch (error) {
        // Restored from a backup, say, without the key that it was made with. Nobody will ever read it again.
        Log.w(`[SecureStore] ${key} can't be decrypted and is forgotten`, error);
        await this.remove(key);
        return null;
      }
    });
  }

  write(key: string, value: string): Promise<void> {
    return this.queue.add(async () => {
      const vault = await this.open();
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const data = await crypto.subtle.encrypt(cipher(iv, key), vault.key, new TextEncoder().encode(value));
      const sealed: Sealed = { iv, data };
      const change = vault.database.transaction(VALUES, 'readwrite');
      change.objectStore(VALUES).put(sealed, key);
      await endOf(change);
    });
  }

  delete(key: string): Promise<void> {
    return this.queue.add(() => this.remove(key));
  }

  private async remove(key: string): Promise<void> {
    const { database } = await this.open();
    const change = database.transaction(VALUES, 'readwrite');
    change.objectStore(VALUES).delete(key);
    await endOf(change);
  }

  /** Opened with the first call, and again after a failure or when the browser has closed it. */
  private open(): Promise<Vault> {
    this.vault ??= this.openVault().catch((error) => {
      this.vault = null;
      throw error;
    });
    return this.vault;
  }

  private async openVault(): Promise<Vault> {
    const request = indexedDB.open(this.name, 1);
    request.onupgradeneeded = () => {
      request.result.createObjectStore(KEYS);
      request.result.createObjectStore(VALUES);
    };
    const database = await resultOf(request);
    const forget = () => {
      this.vault = null;
    };
    database.onclose = forget;
    database.onversionchange = () => {
      database.close();
      forget();
    };
    return { database, key: await keyOf(database) };
  }
}

/** The database's one key. Of two pages that start at once, both get that of the first. */
async function keyOf(database: IDBDatabase): Promise<CryptoKey> {
  const fresh = await crypto.subtle.generateKey({ name: CIPHER, length: 256 }, false, ['encrypt', 'decrypt']);
  const change = database.transaction(KEYS, 'readwrite');
  const keys = change.objectStore(KEYS);
  const existing: IDBRequest<CryptoKey | undefined> = keys.get(CIPHER);
  existing.onsuccess = () => {
    if (!existing.result) keys.put(fresh, CIPHER);
  };
  await endOf(change);
  return existing.result ?? fresh;
}

function cipher(iv: Sealed['iv'], key: string): AesGcmParams {
  return { name: CIPHER, iv, additionalData: new TextEncoder().encode(key) };
}

function resultOf<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

function endOf(change: IDBTransaction): Promise<void> {
  return new Promise((resolve, reject) => {
    change.oncomplete = () => resolve();
    change.onabort = () => reject(change.error);
  });
}
