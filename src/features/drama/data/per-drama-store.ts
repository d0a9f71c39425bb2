import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { int, type RecordReader } from '@/core/json/record';
import { Log } from '@/core/log/log';
import type { StorageService } from '@/core/storage/storage-service';

/** The oldest go. */
const MOST_DRAMAS = 200;

/** A small record of each drama, for each user of this device. It never fails: what can't be read is as if new. */
export class PerDramaStore<T extends { readonly updatedAtMs: number }> {
  /** What was read last, and the text that it was read from: it is looked into far more often than it changes. */
  private known: { readonly stored: string; readonly all: JsonObject } | null = null;
  /** Who watches much has long records, of which only one changes at a time. */
  private readonly texts = new WeakMap<object, string>();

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
    const kept = newestFirst.slice(0, MOST_DRAMAS);
    const stored = `{${kept.map(([id, one]) => `${encodeJson(id)}:${this.textOf(one)}`).join()}}`;
    this.known = { stored, all: Object.fromEntries(kept) };
    try {
      if (!(await this.storage.setString(this.keyOf(userId), stored))) throw new Error('Not written');
    } catch (error) {
      Log.e(`保存${this.name}失败`, error);
    }
  }

  private readAll(userId: string | null): JsonObject {
    try {
      const stored = this.storage.getString(this.keyOf(userId));
      if (!stored) return {};
      if (this.known?.stored === stored) return this.known.all;
      const read = decodeJson(stored);
      const all = isJsonObject(read) ? read : {};
      this.known = { stored, all };
      return all;
    } catch (error) {
      Log.e(`读取${this.name}失败`, error);
      return {};
    }
  }

  private textOf(one: unknown): string {
    if (!isJsonObject(one)) return encodeJson(one);
    const text = this.texts.get(one) ?? encodeJson(one);
    this.texts.set(one, text);
    return text;
  }

  private keyOf(userId: string | null): string {
    return `${this.storedAs}_${userId?.trim() || 'guest'}`;
  }
}
