import type { JsonObject } from './json-object';
import { jsonParseBool, jsonParseDoubleOrNull, jsonParseIntOrNull, jsonParseString } from './json-readers';

/**
 * Reads the fields of one object in whatever type they come. Identifiers are read with `string`, whatever the service
 * calls them: only texts hold all their digits.
 */
export class JsonObjectReader {
  constructor(private readonly json: JsonObject) {}

  /** Null when the field is absent, too. */
  value(key: string): unknown {
    return this.json[key] ?? null;
  }

  /** The first of these fields that has a value. */
  firstValue(keys: readonly string[]): unknown {
    for (const key of keys) if (this.value(key) !== null) return this.value(key);
    return null;
  }

  string(key: string): string {
    return jsonParseString(this.value(key));
  }

  stringOrNull(key: string): string | null {
    return jsonParseString(this.value(key), null);
  }

  intValue(key: string, fallback = 0): number {
    return this.intOrNull(key) ?? fallback;
  }

  intOrNull(key: string): number | null {
    return jsonParseIntOrNull(this.value(key));
  }

  doubleValue(key: string): number {
    return this.doubleOrNull(key) ?? 0;
  }

  doubleOrNull(key: string): number | null {
    return jsonParseDoubleOrNull(this.value(key));
  }

  boolValue(key: string): boolean {
    return jsonParseBool(this.value(key));
  }

  /** Null only for an absent value: an unreadable one is false. */
  boolOrNull(key: string): boolean | null {
    const value = this.value(key);
    return value === null ? null : jsonParseBool(value);
  }
}
