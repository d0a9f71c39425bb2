import { asJsonObject, type JsonObject } from '../json/json-object';
import { JsonObjectReader } from '../json/json-object-reader';

/** One page of a search for dramas or lessons, which is read with more patience than a `Page`. */
export interface EsPage<T> {
  readonly records: readonly T[];
  readonly pages: number;
  readonly total: number;
}

export const EsPage = {
  fromJson<T>(json: JsonObject, read: (record: JsonObject) => T): EsPage<T> {
    const reader = new JsonObjectReader(json);
    const records = Array.isArray(json.records) ? json.records : [];
    return {
      // A record that is null is an empty one.
      records: records.map((record) => read(asJsonObject(record ?? {}))),
      pages: reader.intValue('pages'),
      total: reader.intValue('total'),
    };
  },
};
