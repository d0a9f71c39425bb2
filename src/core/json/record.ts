/**
 * Records as tables: each field with the way its value is read. The record's type follows from the table.
 *
 *     export const MallOrderLineDto = record({ prodName: text, price: from(['price', 'actualTotal'], real) });
 *     export type MallOrderLineDto = RecordOf<typeof MallOrderLineDto>;
 *
 * Most readers take every form of a value and never fail; the strict ones refuse a value of another type, and with it
 * the whole record. Identifiers are texts, whatever the service calls them.
 */
import { asJsonObject, isJsonObject, type JsonObject } from './json-object';
import {
  jsonParseBool,
  jsonParseDoubleOrNull,
  jsonParseIntOrNull,
  jsonParseString,
  jsonParseWholeOrNull,
} from './json-readers';
import { strictField } from './strict-field';

/** Reads a field from its value, which is null when it is absent. */
export type FieldReader<T> = (value: unknown, json: JsonObject, key: string) => T;

type Fields = Readonly<Record<string, FieldReader<unknown>>>;

export interface RecordReader<T> {
  /** Fails for anything but an object. */
  fromJson(json: unknown): T;
}

export type RecordOf<R> = R extends RecordReader<infer T> ? T : never;

export function record<F extends Fields>(
  fields: F,
): RecordReader<{ readonly [Key in keyof F]: ReturnType<F[Key]> }> {
  const readers = Object.entries(fields);
  return {
    fromJson(value) {
      const json = asJsonObject(value);
      return Object.fromEntries(
        readers.map(([key, read]) => [key, read(json[key] ?? null, json, key)]),
      ) as never;
    },
  };
}

/** For a field that the service calls otherwise: the first of these keys that has a value decides. */
export function from<T>(keys: readonly string[], read: FieldReader<T>): FieldReader<T> {
  return (_, json) => {
    const key = keys.find((key) => json[key] != null) ?? (keys[0] as string);
    return read(json[key] ?? null, json, key);
  };
}

/** The same for fields that may be there and say nothing: the first that reads as more than null decides. */
export function firstOf<T>(keys: readonly string[], read: FieldReader<T | null>): FieldReader<T | null> {
  return (_, json) => {
    for (const key of keys) {
      const found = read(json[key] ?? null, json, key);
      if (found !== null) return found;
    }
    return null;
  };
}

/** The first of these fields that says something; null when none does. */
export const firstIn = (json: JsonObject, ...keys: readonly string[]): string | null =>
  firstOf(keys, filled)(null, json, '');

/** For a reader that gives null when there is nothing: what stands for that. */
export function orElse<T>(read: FieldReader<T | null>, absent: T): FieldReader<T> {
  return (value, json, key) => read(value, json, key) ?? absent;
}

/** Null only when the key is missing; a null that was sent is read. */
export function ifSent<T>(read: FieldReader<T>): FieldReader<T | null> {
  return (value, json, key) => (key in json ? read(value, json, key) : null);
}

/** A record, or null for anything but an object. */
export function one<T>(reader: RecordReader<T>): (value: unknown) => T | null {
  return (value) => (isJsonObject(value) ? reader.fromJson(value) : null);
}

/** The records of a list; whatever else is in it, or is no list, is left out. */
export function many<T>(reader: RecordReader<T>): (value: unknown) => readonly T[] {
  return (value) => (Array.isArray(value) ? value.filter(isJsonObject).map(reader.fromJson) : []);
}

/** The records of a list, of which each must be one. What is no list is an empty one. */
export function each<T>(reader: RecordReader<T>): (value: unknown) => readonly T[] {
  return (value) => (Array.isArray(value) ? value.map(reader.fromJson) : []);
}

export const text = (value: unknown) => jsonParseString(value);
export const textOrNull = (value: unknown) => jsonParseString(value, null);
export const trimmed = (value: unknown) => jsonParseString(value).trim();
/** Trimmed; a blank text is none. */
export const filled = (value: unknown) => trimmed(value) || null;
/** An identifier; "0" stands for none. */
export const id = (value: unknown) => trimmed(value) || '0';
/** The parts between the commas of a text. */
export const commaList = (value: unknown): readonly string[] =>
  trimmed(value)
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean);

export const int = (value: unknown) => jsonParseIntOrNull(value) ?? 0;
export const intOr = (fallback: number) => (value: unknown) => jsonParseIntOrNull(value) ?? fallback;
export const intOrNull = (value: unknown) => jsonParseIntOrNull(value);
export const whole = (value: unknown) => jsonParseWholeOrNull(value) ?? 0;
export const real = (value: unknown) => jsonParseDoubleOrNull(value) ?? 0;
export const realOrNull = (value: unknown) => jsonParseDoubleOrNull(value);

export const flag = (value: unknown) => jsonParseBool(value);
export const flagOr = (fallback: boolean) => (value: unknown) => jsonParseBool(value, fallback);
/** Blanks around the word don't matter. */
export const trimmedFlagOr =
  <F extends boolean | null>(fallback: F) =>
  (value: unknown): boolean | F =>
    jsonParseBool<F>(typeof value === 'string' ? value.trim() : value, fallback);
export const trimmedFlag = trimmedFlagOr<boolean>(false);
/** Null for a word that is neither yes nor no. */
export const flagOrNull = trimmedFlagOr(null);

/** The word of a code, which may come inside an object that describes it. */
export const codeWord = (value: unknown): string => {
  if (!isJsonObject(value)) return trimmed(value);
  return trimmed(value.name ?? value.code ?? value.value ?? value.desc);
};

/** For codes that stand for one of several cases; an unknown one is the fallback. */
export function caseOf<Case extends string>(codes: Readonly<Record<Case, string | number>>, fallback: Case) {
  const cases = new Map(Object.entries(codes).map(([name, code]) => [code, name as Case]));
  const isNumeric = typeof codes[fallback] === 'number';
  return (value: unknown): Case => cases.get(isNumeric ? int(value) : text(value)) ?? fallback;
}

export const strictText: FieldReader<string | null> = (_, json, key) =>
  strictField(json, key, 'string', null);
export const strictFlag: FieldReader<boolean | null> = (_, json, key) =>
  strictField(json, key, 'boolean', null);
export const strictReal: FieldReader<number | null> = (_, json, key) =>
  strictField(json, key, 'number', null);
export const strictInt: FieldReader<number | null> = (_, json, key) => {
  const value = strictField(json, key, 'number', null);
  return value === null ? null : Math.trunc(value);
};
