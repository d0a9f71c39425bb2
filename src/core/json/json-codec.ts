import { isJsonObject, type JsonObject } from './json-object';

/**
 * JSON without loss. Identifiers are 64-bit integers on the wire, and `JSON.parse` silently rounds those beyond 2^53.
 * Here an integer is a number when a number holds it exactly, and the text of its digits otherwise. A real keeps no
 * trace of how it was written: 1.0 reads as 1, since nobody needs the difference and a price reads better without.
 *
 * Most replies have no such integer and must not pay for them. A look at every 16th character finds every run of 16
 * digits; only one that stands as a value by itself is put in quotes, and `JSON.parse` does the rest. It also judges
 * what is valid JSON: the quotes never make a broken text a good one.
 */
export function decodeJson(json: string): unknown {
  return JSON.parse(quoteLargeIntegers(json));
}

/** The object that a value is, or that its text holds; null for everything else. */
export function objectIn(value: unknown): JsonObject | null {
  try {
    const json = typeof value === 'string' ? decodeJson(value) : value;
    return isJsonObject(json) ? json : null;
  } catch {
    return null;
  }
}

/** The same where nothing is as good as an object without fields. */
export const fieldsIn = (value: unknown): JsonObject => objectIn(value) ?? {};

/**
 * The way back for identifiers that the service wants as numbers: in fields named in `digitFields`, a text of digits,
 * or each of a list of them, is written without its quotes.
 */
export function encodeJson(value: unknown, digitFields: readonly string[] = []): string {
  const json = JSON.stringify(value);
  if (digitFields.length === 0) return json;
  const digits = '"-?(?:0|[1-9]\\d*)"';
  // Inside a string every quote has a backslash before it, so nothing that a user wrote passes for a field.
  const fields = new RegExp(
    `(?<!\\\\)("(?:${digitFields.join('|')})":)(${digits}|\\[${digits}(?:,${digits})*\\])`,
    'g',
  );
  return json.replace(fields, (_, field: string, found: string) => field + found.replaceAll('"', ''));
}

const LARGEST_EXACT = String(Number.MAX_SAFE_INTEGER);
/** So many digits in a row cover a character that is looked at, and the one half a step before or behind it. */
const STEP = LARGEST_EXACT.length;

function quoteLargeIntegers(json: string): string {
  const strings = new Strings(json);
  let quoted = '';
  let copied = 0;
  for (let at = 0; at < json.length; at += STEP) {
    if (!isDigit(json.charCodeAt(at))) continue;
    if (!isDigit(json.charCodeAt(at - STEP / 2)) && !isDigit(json.charCodeAt(at + STEP / 2))) continue;
    let start = at;
    while (isDigit(json.charCodeAt(start - 1))) start--;
    let end = at + 1;
    while (isDigit(json.charCodeAt(end))) end++;
    if (end - start < STEP) continue;
    at = end - (end % STEP);
    if (isExact(json, start, end)) continue;
    if (json[start - 1] === '-') start--;
    if (!isValue(json, start, end) || strings.cover(start)) continue;
    quoted += `${json.slice(copied, start)}"${json.slice(start, end)}"`;
    copied = end;
  }
  return copied === 0 ? json : quoted + json.slice(copied);
}

function isDigit(code: number): boolean {
  return code >= 0x30 && code <= 0x39;
}

/** A number holds it, or it is none: JSON knows no leading zeros. */
function isExact(json: string, start: number, end: number): boolean {
  return json[start] === '0' || (end - start === STEP && json.slice(start, end) <= LARGEST_EXACT);
}

/** Whether the digits are a whole value, not a piece of a real or a field's name. The ends of the text count as ''. */
function isValue(json: string, start: number, end: number): boolean {
  if (!':[, \n\r\t'.includes(json.charAt(start - 1))) return false;
  let next = end;
  while (next < json.length && ' \n\r\t'.includes(json.charAt(next))) next++;
  return ',]}'.includes(json.charAt(next));
}

/** Tells of one place after another, from left to right, whether it lies inside a string. */
class Strings {
  /** The first string that ends behind the last place. */
  private open = -1;
  private close = -1;

  constructor(private readonly json: string) {}

  cover(at: number): boolean {
    // A quote right behind a letter closes a string, so the usual `"id":123` needs no search.
    if (/\w":$/.test(this.json.slice(Math.max(0, at - 3), at))) return false;
    while (this.close < at) {
      this.open = this.quoteFrom(this.close + 1);
      this.close = this.quoteFrom(this.open + 1);
      while (this.isEscaped(this.close)) this.close = this.quoteFrom(this.close + 1);
    }
    return this.open < at;
  }

  /** The next quote, or the end of the text. */
  private quoteFrom(at: number): number {
    const found = this.json.indexOf('"', at);
    return found === -1 ? this.json.length : found;
  }

  private isEscaped(quote: number): boolean {
    let first = quote;
    while (this.json[first - 1] === '\\') first--;
    return quote < this.json.length && (quote - first) % 2 === 1;
  }
}
