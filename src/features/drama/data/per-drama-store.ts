import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { int, type RecordReader } from '@/core/json/record';
import { Log } from '@/core/log/log';
import type { StorageService } from '@/core/storage/storage-service';

/** The oldest go. */
const MOST_DRAMAS = 200;

/** A small record of each drama, for each user of this device. It never fails: what can't be read is as if new. */
export class PerDramaStore<T extends { readonly updatedAtMs: number }> {
  constructor(
    private readonly storage: StorageService,
    private readonly storedAs: string,
    private readonly reader: RecordReader<T>,
    /** What the log calls it. */
    private readonly name: string,
  ) {}

  load(dramaId: string, userId: string | null): T {
    const stored = this.readAll(userId)[dramaId];
    return this.reader.fromJson(isJsonObject(stored) ? stored : {});
  }

  async save(dramaId: string, userId: string | null, value: T): Promise<void> {
    const all: JsonObject = { ...this.readAll(userId), [dramaId]: { dramaId, ...value } };
    const ageOf = (one: unknown) => (isJsonObject(one) ? int(one.updatedAtMs) : 0);
    const newestFirst = Object.entries(all).sort(([, a], [, b]) => ageOf(b) - ageOf(a));
    const kept = Object.fromEntries(newestFirst.slice(0, MOST_DRAMAS));
    try {
      if (!(await this.storage.setString(this.keyOf(userId), encodeJson(kept))))
        throw new Error('Not written');
    } catch (error) {
      Log.e(`保存${this.name}失败`, error);
    }
  }

  private readAll(userId: string | null): JsonObject {
    try {
      const stored = this.storage.getString(this.keyOf(userId));
      const all = stored ? decodeJson(stored) : {};
      return isJsonObject(all) ? all : {};
    } catch (error) {
      Log.e(`读取${this.name}失败`, error);
      return {};
    }
  }

  private keyOf(userId: string | null): string {
    return `${this.storedAs}_${userId?.trim() || 'guest'}`;
  }
}
