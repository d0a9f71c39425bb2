/*
 * Checks, for several dates of today, which years and months can be picked and where a month
 * outside of them ends up.
 */
import { expect, it } from 'vitest';
import { PickableMonths } from './year-month';

it.each([
  ['2026-03-15', [2026], [3], '2026-11', '2026-3'],
  ['2026-07-01', [2026], [7], '2025-05', '2026-5'],
  ['2027-02-10', [2026, 2027], [12, 2], '2027-10', '2027-2'],
  ['2027-02-10', [2026, 2027], [12, 2], '2026-10', '2026-10'],
  ['2019-06-01', [2026], [12], '2031-0', '2026-1'],
])('on %s there are %j with %j months, and %s becomes %s', (today, years, counts, asked, nearest) => {
  // Noon without a zone is read as local time, so the year and month are those of the date
  // everywhere.
  const months = new PickableMonths(new Date(`${today}T12:00`));
  expect(months.years).toEqual(years);
  expect(years.map((year) => months.of(year).length)).toEqual(counts);
  const [year = 0, month = 0] = asked.split('-').map(Number);
  expect(Object.values(months.clamp({ year, month })).join('-')).toBe(nearest);
});
