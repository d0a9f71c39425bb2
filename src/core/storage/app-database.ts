import { SerialQueue } from '../async/serial-queue';
import { WorkerCalls } from '../async/worker-calls';
import { provide } from '../state/provider';
import DatabaseWorker from './app-database-worker?worker';
import { nameOnDevice } from './device-id';

/** A row of "cache_table". */
export interface CacheTableData {
  readonly key: string;
  /** JSON. */
  readonly value: string;
  /** Milliseconds since the epoch. */
  readonly expiration: number;
}

/** Null in place of a row deletes it. */
export type CacheChange = readonly [key: string, row: CacheTableData | null];
/** Under the empty key, which no row has, the keys of all rows are read. */
export type DatabaseCall = { readonly read: string } | { readonly write: readonly CacheChange[] };
/** How `AppDatabase` reaches whoever owns the file. Calls take effect in their order. */
export type AskDatabase = (call: DatabaseCall) => Promise<unknown>;

/**
 * The device's SQLite database. All SQL runs in a worker, which starts with the first call.
 *
 * A commit costs far more than what is in it, so changes that come while one is under way go into the next one
 * together. What is read is always the newest value, stored or not.
 */
export class AppDatabase {
  /** Changes that the worker hasn't been given yet, by key. */
  private changes = new Map<string, CacheTableData | null>();
  private commit: Promise<void> | null = null;
  private readonly commits = new SerialQueue();

  constructor(private readonly ask: AskDatabase) {}

  insertCache(row: CacheTableData): Promise<void> {
    return this.change(row.key, row);
  }

  async getCache(key: string): Promise<CacheTableData | null> {
    const waiting = this.changes.get(key);
    return waiting === undefined ? ((await this.ask({ read: key })) as CacheTableData | null) : waiting;
  }

  deleteCache(key: string): Promise<void> {
    return this.change(key, null);
  }

  /** Of all that is stored; what is on its way there comes first. */
  keys(): Promise<readonly string[]> {
    return this.commits.add(async () => ((await this.ask({ read: '' })) ?? []) as readonly string[]);
  }

  private change(key: string, row: CacheTableData | null): Promise<void> {
    this.changes.set(key, row);
    this.commit ??= this.commits.add(async () => {
      const write = [...this.changes];
      this.changes = new Map();
      this.commit = null;
      await this.ask({ write });
    });
    return this.commit;
  }
}

export const appDatabaseProvider = provide(
  'appDatabaseProvider',
  () => {
    const worker = new WorkerCalls<DatabaseCall>(
      () => new DatabaseWorker({ name: nameOnDevice('database') }),
    );
    return new AppDatabase((call) => worker.call(call));
  },
  { keep: 'app' },
);
