import type { JsonObject } from './json-object';

interface Kinds {
  readonly number: number;
  readonly string: string;
  readonly boolean: boolean;
}

/** For records that are unreadable when a field is there in another type than its own. */
export function strictField<K extends keyof Kinds, F>(
  json: JsonObject,
  key: string,
  kind: K,
  absent: F,
): Kinds[K] | F {
  const value = json[key] ?? null;
  if (value === null) return absent;
  if (typeof value === kind) return value as Kinds[K];
  throw new TypeError(
    `Expected a ${kind} as "${key}", got ${Array.isArray(value) ? 'an array' : typeof value}`,
  );
}
