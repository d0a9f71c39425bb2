/**
 * The device's key-value preferences, all in memory: reading is immediate, writing answers whether the device has
 * taken the value.
 *
 * What is read is the newest value that is stored or on its way there. A write that the device refuses is taken back,
 * so that nothing seems kept which the next start won't find.
 */
import { EventStream } from '../async/event-stream';
import { provide } from '../state/provider';

export type PreferenceValue = string | number | boolean | readonly string[];

/** Stores a value's text, or removes the key for null. Fails when the device refuses. */
export type PersistPreference = (key: string, text: string | null) => Promise<void>;

export class PreferencesStore {
  /** The key of each value that the device holds anew, whoever has written it. */
  readonly changes = new EventStream<string>();
  private readonly stored: Map<string, string>;
  private readonly underway = new Map<string, { readonly text: string | null }>();
  private count = 0;
  /** Which write the device holds: its answers may overtake each other. */
  private readonly taken = new Map<string, number>();

  /** `stored` holds each value's JSON text under its key. Without `persist` everything stays in memory. */
  constructor(
    stored: Iterable<readonly [string, string]> = [],
    private readonly persist: PersistPreference = async () => {},
  ) {
    this.stored = new Map(stored);
  }

  /** The value, or null when there is none or when what is stored can't be read. */
  get(key: string): PreferenceValue | null {
    const write = this.underway.get(key);
    const text = write ? write.text : this.stored.get(key);
    if (text == null) return null;
    try {
      return JSON.parse(text);
    } catch {
      return null;
    }
  }

  get keys(): readonly string[] {
    return [...this.stored.keys()];
  }

  set(key: string, value: PreferenceValue): Promise<boolean> {
    return this.write(key, JSON.stringify(value));
  }

  remove(key: string): Promise<boolean> {
    return this.write(key, null);
  }

  /** Something else than this store has changed what the device holds. */
  adopt(key: string, text: string | null): void {
    this.adoptAll([[key, text]]);
  }

  /** Whoever hears of one of them finds the others there. */
  adoptAll(held: readonly (readonly [key: string, text: string | null])[]): void {
    for (const [key, text] of held) {
      if (text === null) this.stored.delete(key);
      else this.stored.set(key, text);
    }
    for (const [key] of held) this.changes.emit(key);
  }

  private async write(key: string, text: string | null): Promise<boolean> {
    const write = { text };
    const number = ++this.count;
    this.underway.set(key, write);
    try {
      await this.persist(key, text);
      if (number > (this.taken.get(key) ?? 0)) {
        this.taken.set(key, number);
        this.adopt(key, text);
      }
      return true;
    } catch {
      return false;
    } finally {
      if (this.underway.get(key) === write) this.underway.delete(key);
    }
  }
}

/** Opened before the first screen, since its values are read without waiting. */
export const preferencesStoreProvider = provide<PreferencesStore>(
  'preferencesStoreProvider',
  () => {
    throw new Error('preferencesStoreProvider must be overridden at the entry point');
  },
  { keep: 'app' },
);
