/**
 * The service doesn't keep the type of a field: the same number comes as 12 or "12", a truth value as true, 1 or "1".
 * These readers take every such form and never fail. Other ways to read are made of them: the fallback may be of any
 * type (null tells "unreadable" from "false"), and who ignores blanks trims the text before.
 */
import { isJsonObject, type JsonObject } from './json-object';

const INTEGER = /^([+-]?)(\d+|0x[\da-f]+)$/i;
const REAL = /^[+-]?(?:(?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?|NaN|Infinity)$/;

/** The value's text form, or the fallback for null. */
export function jsonParseString<F = string>(value: unknown, fallback: F | string = ''): F | string {
  if (value == null) return fallback;
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

export function jsonParseBool<F = boolean>(value: unknown, fallback: F | boolean = false): F | boolean {
  if (value == null) return fallback;
  if (typeof value === 'boolean') return value;
  if (typeof value === 'number') return value !== 0;
  const text = jsonParseString(value).toLowerCase();
  if (text === 'true' || text === '1') return true;
  return text === 'false' || text === '0' ? false : fallback;
}

/**
 * An integer beyond 2^53 counts as unreadable: such a value is an identifier, which is read as text, and a missing one
 * is noticed while one that is rounded to its neighbour is not.
 */
export function jsonParseIntOrNull(value: unknown): number | null {
  if (typeof value === 'number') return Math.trunc(value);
  const [, sign, digits] = INTEGER.exec(jsonParseString(value).trim()) ?? [];
  const size = Number(digits);
  if (!Number.isSafeInteger(size)) return null;
  return sign === '-' ? -size : size;
}

/** For counts that may come as 12.0 or "12.0": the fraction is dropped in a text, too. */
export function jsonParseWholeOrNull(value: unknown): number | null {
  const whole = jsonParseIntOrNull(value) ?? Math.trunc(jsonParseDoubleOrNull(value) ?? Number.NaN);
  return Number.isSafeInteger(whole) ? whole : null;
}

export function jsonParseDoubleOrNull(value: unknown): number | null {
  if (typeof value === 'number') return value;
  const text = jsonParseString(value).trim();
  return REAL.test(text) ? Number(text) : null;
}

/** The objects of an array; whatever else is in it, or is no array, is left out. */
export function jsonAsMapList(value: unknown): JsonObject[] {
  return Array.isArray(value) ? value.filter(isJsonObject) : [];
}
