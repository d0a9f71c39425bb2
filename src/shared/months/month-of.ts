import type { YearMonth } from './year-month';

/** A month and what belongs to it, the newest first. */
export interface MonthOf<T> extends YearMonth {
  readonly entries: readonly T[];
}

const isSameMonth = (a: YearMonth, b: YearMonth) => a.year === b.year && a.month === b.month;

/** Puts a list's entries under their months, the newest month first. What has no date belongs to none. */
export function byMonths<T>(entries: readonly T[], dateOf: (entry: T) => Date | null): readonly MonthOf<T>[] {
  const months = new Map<number, { year: number; month: number; entries: T[] }>();
  for (const entry of entries) {
    const date = dateOf(entry);
    if (!date) continue;
    const [year, month] = [date.getFullYear(), date.getMonth() + 1];
    const key = year * 12 + month;
    const found = months.get(key);
    if (found) found.entries.push(entry);
    else months.set(key, { year, month, entries: [entry] });
  }
  return [...months].sort(([a], [b]) => b - a).map(([, month]) => month);
}

/**
 * The `join` of a list whose items are months: one that goes on in the next page stays one, with what was said of it
 * first. With `keyOf`, an entry that comes again isn't shown again.
 */
export function joinMonths<T, M extends MonthOf<T>>(
  shown: readonly M[],
  next: readonly M[],
  keyOf?: (entry: T) => string,
): readonly M[] {
  const joined = [...shown];
  const known = keyOf && new Set(shown.flatMap(({ entries }) => entries.map(keyOf)));
  for (const more of next) {
    const entries = known ? more.entries.filter((entry) => !known.has(keyOf(entry))) : more.entries;
    if (entries.length === 0 && more.entries.length > 0) continue;
    const at = joined.findIndex((month) => isSameMonth(month, more));
    const month = joined[at];
    if (month) joined[at] = { ...month, entries: [...month.entries, ...entries] };
    else joined.push({ ...more, entries });
  }
  return joined;
}
