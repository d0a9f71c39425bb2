/**
 * For answers that are no use in another shape than their own. The message names the call, which is all that whoever
 * reads the log has to go by.
 */
import { isJsonObject } from '../../json/json-object';
import { each, type RecordReader } from '../../json/record';

export function objectOr<T>(message: string, { fromJson }: RecordReader<T>) {
  return (data: unknown): T => {
    if (!isJsonObject(data)) throw new TypeError(message);
    return fromJson(data);
  };
}

export function listOr<T>(message: string, reader: RecordReader<T>) {
  return (data: unknown): readonly T[] => {
    if (!Array.isArray(data)) throw new TypeError(message);
    return each(reader)(data);
  };
}

/** For endpoints that can't answer without data. */
export function missing(message: string) {
  return (): never => {
    throw new Error(message);
  };
}
