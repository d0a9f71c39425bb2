import { asJsonObject, type JsonObject } from '../json/json-object';
import { strictField } from '../json/strict-field';

/** One page of a list, as most of the service's lists answer. */
export interface Page<T> {
  readonly records: readonly T[];
  readonly total: number;
  readonly size: number;
  readonly current: number;
  readonly optimizeCountSql: boolean;
  readonly searchCount: boolean;
  readonly optimizeJoinOfCountSql: boolean;
  readonly maxLimit: number | null;
  readonly countId: string | null;
}

export const Page = {
  /** For endpoints that read their pages in ways of their own. */
  of<T>(records: readonly T[], counts: Pick<Page<T>, 'total' | 'size' | 'current'>): Page<T> {
    return {
      records,
      ...counts,
      optimizeCountSql: true,
      searchCount: true,
      optimizeJoinOfCountSql: true,
      maxLimit: null,
      countId: null,
    };
  },

  /** A field may be absent, but fails the page when it is there in another type than its own. */
  fromJson<T>(json: JsonObject, read: (record: JsonObject) => T): Page<T> {
    const records = json.records ?? [];
    if (!Array.isArray(records)) throw new TypeError('Expected an array as "records" of a page');
    const maxLimit = strictField(json, 'maxLimit', 'number', null);
    return {
      records: records.map((record) => read(asJsonObject(record))),
      total: Math.trunc(strictField(json, 'total', 'number', 0)),
      size: Math.trunc(strictField(json, 'size', 'number', 10)),
      current: Math.trunc(strictField(json, 'current', 'number', 1)),
      optimizeCountSql: strictField(json, 'optimizeCountSql', 'boolean', true),
      searchCount: strictField(json, 'searchCount', 'boolean', true),
      optimizeJoinOfCountSql: strictField(json, 'optimizeJoinOfCountSql', 'boolean', true),
      maxLimit: maxLimit === null ? null : Math.trunc(maxLimit),
      countId: strictField(json, 'countId', 'string', null),
    };
  },

  /** The same page of other records: of entities, or of records as they are written back. */
  convert<T, R>(page: Page<T>, change: (record: T) => R): Page<R> {
    return { ...page, records: page.records.map((record) => change(record)) };
  },
};
