/**
 * Replies of the service kept on the device, so that a screen can show something at once and survives a failed request.
 * Keys are the repositories' own (`home:index_imgs:v1:0`) and carry the user's id where the data is personal.
 *
 * An entry that can't be read counts as absent, whatever is wrong with it: what an older version has written never
 * keeps a page from opening.
 */
import { clock } from '../async/clock';
import { withTimeOut } from '../async/time-out';
import { decodeJson, encodeJson } from '../json/json-codec';
import { Log } from '../log/log';
import { provide } from '../state/provider';
import { type AppDatabase, appDatabaseProvider } from './app-database';

const MINUTE = 60_000;
/** No screen waits longer for what may not even be there, while the service can be asked. */
const MOST_READING_MS = 2000;
/** Where the service has failed, there is nothing else to wait for. */
const LAST_READING_MS = 10_000;

export type CacheStrategy = 'networkOnly' | 'cacheOnly' | 'cacheFirst' | 'networkFirst';

export interface CachedQuery<T> {
  readonly key: string;
  /** Asks the service. */
  readonly fetcher: () => Promise<T>;
  readonly decoder: (json: unknown) => T;
  /** Undefined for a reply that isn't worth keeping: what is stored stays. */
  readonly encoder: (value: T) => unknown;
}

export interface ExecutedQuery<T> extends CachedQuery<T> {
  readonly strategy: CacheStrategy;
  /** Milliseconds for which the reply counts as fresh; an hour, if nothing is said. */
  readonly ttl?: number;
}

export interface WatchedQuery<T> extends CachedQuery<T> {
  /** Asks the service although the entry is fresh. */
  readonly forceRefresh?: boolean;
  /** Milliseconds for which a reply counts as fresh; ten minutes, if nothing is said. */
  readonly refreshInterval?: number;
  /** Also told when a cached value was there to show. */
  readonly onRefreshError?: (error: unknown) => void;
}

interface Cached<T> {
  readonly value: T;
  /** Milliseconds for which it still counts as fresh; below 0 when that is over. */
  readonly left: number;
}

export class CacheManager {
  /** Entries that have been cleared, and after how many readings: a reply that was asked for before is out of date. */
  private readonly clearedAfter = new Map<string, number>();
  private readings = 0;

  constructor(private readonly database: AppDatabase) {}

  async execute<T>(query: ExecutedQuery<T>): Promise<T> {
    const { key, fetcher, decoder, strategy, ttl = 60 * MINUTE } = query;
    if (strategy === 'networkOnly') return fetcher();
    if (strategy === 'networkFirst') {
      try {
        return await this.fetchAndStore(query, ttl);
      } catch (error) {
        Log.w(`Network failed, attempting to read cache. Key: ${key}`, error);
        const report = (fault: unknown) => Log.e('Cache fallback failed', fault);
        const cached = await this.read(key, decoder, report, LAST_READING_MS);
        if (cached) return cached.value;
        throw error;
      }
    }
    const cached = await this.read(key, decoder, (fault) =>
      strategy === 'cacheOnly'
        ? Log.e(`Cache decode error for key: ${key}`, fault)
        : Log.w(`Cache decode error, falling back to network. Key: ${key}`, fault),
    );
    if (cached && isFresh(cached, strategy === 'cacheOnly' ? Number.POSITIVE_INFINITY : ttl))
      return cached.value;
    if (strategy === 'cacheFirst') return this.fetchAndStore(query, ttl);
    throw new Error(`No cache available for key: ${key}`);
  }

  /** The stored value of any age. */
  async peek<T>(key: string, decoder: (json: unknown) => T): Promise<T | null> {
    const cached = await this.read(key, decoder, (fault) =>
      Log.e(`Cache peek decode error for key: ${key}`, fault),
    );
    return cached?.value ?? null;
  }

  clearCache(key: string): Promise<void> {
    this.clearedAfter.set(key, this.readings);
    return this.database.deleteCache(key);
  }

  /**
   * The stored value first, however old, and then the service's, unless the stored one is still fresh. Fails only when
   * there was nothing to show. Who stops listening stops the work.
   */
  async *watchRefreshIntervalCache<T>(query: WatchedQuery<T>): AsyncGenerator<T, void, void> {
    const { key, decoder, forceRefresh = false, refreshInterval = 10 * MINUTE, onRefreshError } = query;
    if (!(refreshInterval > 0)) throw new RangeError('refreshInterval must be greater than Duration.zero');
    const report = (fault: unknown) =>
      Log.w(`Cache decode error, skipping refresh interval cache. Key: ${key}`, fault);
    const cached = await this.read(key, decoder, report);
    if (cached) {
      yield cached.value;
      if (isFresh(cached, refreshInterval) && !forceRefresh) return;
    }
    let fresh: T;
    try {
      fresh = await this.fetchAndStore(query, refreshInterval);
    } catch (error) {
      Log.w(`Network refresh failed for refresh interval cache. Key: ${key}`, error);
      const late = cached ? null : await this.read(key, decoder, report, LAST_READING_MS);
      if (late) yield late.value;
      onRefreshError?.(error);
      if (cached || late) return;
      throw error;
    }
    yield fresh;
  }

  private async read<T>(
    key: string,
    decoder: (json: unknown) => T,
    report: (fault: unknown) => void,
    patience = MOST_READING_MS,
  ): Promise<Cached<T> | null> {
    const reading = withTimeOut(this.database.getCache(key), patience);
    // Nothing is wrong with the entry: a slow phone's first start has much else to do than to open the database.
    const row = await reading.catch((fault) => Log.w(`Cache read failed. Key: ${key}`, fault));
    if (!row) return null;
    try {
      return { value: decoder(decodeJson(row.value)), left: row.expiration - clock.now() };
    } catch (fault) {
      report(fault);
      return null;
    }
  }

  /** The reply counts, whether or not it can be stored, and nobody waits for that. */
  private async fetchAndStore<T>({ key, fetcher, encoder }: CachedQuery<T>, ttl: number): Promise<T> {
    const reading = ++this.readings;
    const value = await fetcher();
    if (reading <= (this.clearedAfter.get(key) ?? 0)) return value;
    const save = async () => {
      const kept = encoder(value);
      if (kept === undefined) return;
      await this.database.insertCache({ key, value: encodeJson(kept), expiration: clock.now() + ttl });
    };
    save().catch((error) => Log.e(`Failed to save cache for key: ${key}`, error));
    return value;
  }
}

/** One that has more time left than it was given was stored by a clock that went wrong. */
const isFresh = ({ left }: Cached<unknown>, ttl: number) => left >= 0 && left <= ttl;

export const cacheManagerProvider = provide(
  'cacheManagerProvider',
  (ref) => new CacheManager(ref.handle(appDatabaseProvider)),
  { keep: 'app' },
);
