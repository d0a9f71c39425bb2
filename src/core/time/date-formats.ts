/** The fixed forms of a date and time, always as it is where the user is. */
import { parseBackendDateTime, parseIsoDateTime } from './parse-backend-date-time';

/**
 * Pads 7 to `07`; a number with two or more digits stays whole.
 */
const two = (number: number) => String(number).padStart(2, '0');
/**
 * `getMonth` counts from 0, hence the 1. Month and day stay unpadded in this form, unlike in the
 * dashed ones.
 */
const chineseDate = (at: Date) => `${at.getFullYear()}年${at.getMonth() + 1}月${at.getDate()}日`;

/** 09:07 */
export function formatTimeOfDay(at: Date): string {
  return `${two(at.getHours())}:${two(at.getMinutes())}`;
}

/** 01-05 */
export function formatMonthAndDay(at: Date): string {
  return `${two(at.getMonth() + 1)}-${two(at.getDate())}`;
}

/** 2026-01-05 */
export function formatAbsoluteDate(at: Date): string {
  return `${at.getFullYear()}-${formatMonthAndDay(at)}`;
}

/** 2026-01-05 09:07 */
export function formatBackendDateTime(at: Date): string {
  return `${formatAbsoluteDate(at)} ${formatTimeOfDay(at)}`;
}

/** 2026年1月5日 09:07:03 */
export function formatChineseDateTimeWithColon(at: Date): string {
  return `${chineseDate(at)} ${formatTimeOfDay(at)}:${two(at.getSeconds())}`;
}

/** 2026年1月5日 9点07分03秒 */
export function formatChineseDateTime(at: Date): string {
  // The hour stays unpadded while minutes and seconds get two digits: 9点07分03秒.
  return `${chineseDate(at)} ${at.getHours()}点${two(at.getMinutes())}分${two(at.getSeconds())}秒`;
}

/**
 * Null when the value can't be read as a time, so the caller chooses what to show instead.
 */
export function formatChineseDateTimeWithColonFromBackend(value: unknown): string | null {
  const at = parseBackendDateTime(value);
  return at && formatChineseDateTimeWithColon(at);
}

export function formatChineseDateTimeFromBackend(value: unknown): string | null {
  const at = parseBackendDateTime(value);
  return at && formatChineseDateTime(at);
}

/** The date in a text that holds one; any other text as it is. */
export function formatAbsoluteDateLabel(text: string | null): string {
  const label = text?.trim() ?? '';
  // A time without a zone is read as local here, not as Beijing time, so the label keeps the day
  // that the text names. With a zone, the day is the user's own.
  const at = parseIsoDateTime(label.includes('T') ? label : label.replace(' ', 'T'));
  if (at) return formatAbsoluteDate(at);
  // `2024-05-01ab` is no ISO date as a whole, but its first ten characters are kept; `abc` comes
  // back unchanged.
  return /^\d{4}-\d{2}-\d{2}/.exec(label)?.[0] ?? label;
}
