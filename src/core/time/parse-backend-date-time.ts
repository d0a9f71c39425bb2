/** Numbers below these are no times. */
const FIRST_SECONDS = 1e9;
const FIRST_MILLISECONDS = 1e12;

const ZONE = /(?:z|[+-]\d{2}(?::?\d{2})?)$/i;
const TIME = /T|\d{4}-\d{2}-\d{2}\s+\d/;

/**
 * Reads a time in whatever form the service sends it: seconds or milliseconds since the epoch, or a text, with a blank
 * or a "T" between date and time. A time without a zone is Beijing time; a date alone is midnight where the user is.
 */
export function parseBackendDateTime(value: unknown): Date | null {
  if (value == null || value instanceof Date) return value ?? null;
  if (typeof value === 'number') return dateOfNumber(Math.trunc(value));
  const text = String(value).trim();
  if (/^\d{9,}$/.test(text)) return dateOfNumber(Number(text));
  const isInBeijing = !ZONE.test(text) && TIME.test(text);
  return parseIsoDateTime(isInBeijing ? `${text.replace(/\s+/, 'T')}+08:00` : text);
}

function dateOfNumber(time: number): Date | null {
  if (Math.abs(time) >= FIRST_MILLISECONDS) return dateOrNull(new Date(time));
  return Math.abs(time) >= FIRST_SECONDS ? new Date(time * 1000) : null;
}

/** A "for ever" may lie beyond what a date can hold. */
export function dateOrNull(date: Date): Date | null {
  return Number.isNaN(date.getTime()) ? null : date;
}

const DATE = /(\d{4})-?(\d{2})-?(\d{2})/;
const TIME_OF_DAY = /(\d{2})(?::?(\d{2})(?::?(\d{2})(?:[.,](\d+))?)?)?/;
const OFFSET = /z|([+-]\d{2}):?(\d{2})?/;
const ISO = new RegExp(`^${DATE.source}(?:[t ]${TIME_OF_DAY.source}(?: ?(?:${OFFSET.source}))?)?$`, 'i');

/** Also takes the forms of ISO 8601 that the engine doesn't know. Without a zone it is local time. */
export function parseIsoDateTime(text: string): Date | null {
  const parts = ISO.exec(text);
  if (!parts) return null;
  const [, year, month, day, hour = '00', minute = '00', second = '00', fraction = ''] = parts;
  const [hours, minutes = '00'] = parts.slice(8);
  const zone = hours ? `${hours}:${minutes}` : /z$/i.test(text) ? 'Z' : '';
  const milliseconds = fraction.padEnd(3, '0').slice(0, 3);
  return dateOrNull(new Date(`${year}-${month}-${day}T${hour}:${minute}:${second}.${milliseconds}${zone}`));
}
