/*
 * Checks how entries are grouped by month and how the months of two pages are joined, with plain
 * date strings as entries.
 */
import { expect, it } from 'vitest';
import { byMonths, joinMonths } from './month-of';

/**
 * A day starting with '?' has no date and is left out. Noon without a zone is local time, which
 * matches the local year and month that the grouping reads.
 */
const bills = (...days: string[]) =>
  byMonths(days, (day) => (day.startsWith('?') ? null : new Date(`${day.slice(0, 10)}T12:00`)));
const shown = (months: ReturnType<typeof bills>) =>
  months.map(({ year, month, entries }) => `${year}-${month}: ${entries.join(' ')}`);

it('puts entries under their months, the newest month first', () => {
  expect(shown(bills('2026-09-30', '2026-12-01', '?', '2027-01-02', '2026-12-31'))).toEqual([
    '2027-1: 2027-01-02',
    '2026-12: 2026-12-01 2026-12-31',
    '2026-9: 2026-09-30',
  ]);
});

it('goes on with a month that a page has cut in two', () => {
  const first = bills('2026-12-02', '2026-12-01').map((month) => ({ ...month, income: 5 }));
  const next = bills('2026-12-01', '2026-11-30').map((month) => ({ ...month, income: 9 }));
  const joined = joinMonths(first, next);
  expect(shown(joined)).toEqual(['2026-12: 2026-12-02 2026-12-01 2026-12-01', '2026-11: 2026-11-30']);
  // The fields of the month already shown win over those of the next page.
  expect(joined[0]?.income).toBe(5);
  // With `String` as key, the second '2026-12-01' is dropped.
  expect(shown(joinMonths(first, next, String))).toEqual([
    '2026-12: 2026-12-02 2026-12-01',
    '2026-11: 2026-11-30',
  ]);
  // Months whose entries are all known add nothing.
  expect(joinMonths(first, first, String)).toEqual(first);
});
