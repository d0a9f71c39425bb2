import { isJsonObject } from '../../json/json-object';
import type { RecordReader } from '../../json/record';

/** For a row whose answer reads as an empty record when there is no object in it. */
export function objectOrEmpty<T>({ fromJson }: RecordReader<T>) {
  return {
    read: (data: unknown): T => fromJson(isJsonObject(data) ? data : {}),
    empty: (): T => fromJson({}),
  };
}
