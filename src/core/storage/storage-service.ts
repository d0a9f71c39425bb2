import { decodeJson, encodeJson } from '../json/json-codec';
import { isJsonObject, type JsonObject } from '../json/json-object';
import { provide } from '../state/provider';
import { type PreferencesStore, type PreferenceValue, preferencesStoreProvider } from './preferences-store';

/**
 * Typed access to the preferences: settings, histories and small caches. Each feature chooses its own keys. A value
 * of another type than the one asked for counts as absent, and so does whatever a converter can't read: an old or
 * broken entry never keeps a screen from opening.
 */
export class StorageService {
  constructor(private readonly store: PreferencesStore) {}

  /** Names the truth value that says whether this user has set a login password. */
  static loginPasswordConfiguredKey(userId: string): string {
    return `login_password_configured_${userId}`;
  }

  getString(key: string): string | null {
    return this.read(key, (value) => typeof value === 'string');
  }

  setString(key: string, value: string): Promise<boolean> {
    return this.store.set(key, value);
  }

  getInt(key: string): number | null {
    return this.read(key, (value) => Number.isInteger(value));
  }

  setInt(key: string, value: number): Promise<boolean> {
    return this.store.set(key, value);
  }

  getBool(key: string): boolean | null {
    return this.read(key, (value) => typeof value === 'boolean');
  }

  setBool(key: string, value: boolean): Promise<boolean> {
    return this.store.set(key, value);
  }

  getDouble(key: string): number | null {
    return this.read(key, (value) => typeof value === 'number');
  }

  getStringList(key: string): string[] | null {
    return this.read(
      key,
      (value) => Array.isArray(value) && value.every((entry) => typeof entry === 'string'),
    );
  }

  setStringList(key: string, value: readonly string[]): Promise<boolean> {
    return this.store.set(key, value);
  }

  remove(key: string): Promise<boolean> {
    return this.store.remove(key);
  }

  getObject<T>(key: string, fromJson: (json: JsonObject) => T): T | null {
    const text = this.getString(key);
    if (text === null) return null;
    try {
      const json = decodeJson(text);
      return isJsonObject(json) ? fromJson(json) : null;
    } catch {
      return null;
    }
  }

  setObject<T>(key: string, value: T, toJson: (value: T) => JsonObject): Promise<boolean> {
    return this.setString(key, encodeJson(toJson(value)));
  }

  private read<T extends PreferenceValue>(key: string, fits: (value: unknown) => boolean): T | null {
    const value = this.store.get(key);
    return fits(value) ? (value as T) : null;
  }
}

export const storageServiceProvider = provide(
  'storageServiceProvider',
  (ref) => new StorageService(ref.handle(preferencesStoreProvider)),
  { keep: 'app' },
);
