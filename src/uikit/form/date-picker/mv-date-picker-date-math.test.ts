/*
 * Checks the calendar's arithmetic on dates that are read as local time: month indexes there and
 * back, the cells of a month, the clamp and the disabled days, and the list of years.
 */
import { describe, expect, it } from 'vitest';
import { MvDatePickerDateMath } from './mv-date-picker-date-math';

const { calendarCellsForMonth, clampDate, isDateDisabled, monthFromIndex, monthToIndex, yearsForRange } =
  MvDatePickerDateMath;

/**
 * A bare date would be parsed as UTC and could fall on another day here; with a time it is local.
 */
const at = (text: string) => new Date(`${text}${text.includes('T') ? '' : 'T00:00'}`);
const range = { firstDate: at('1900-01-01'), lastDate: at('2024-02-29T18:00') };

it.each([
  ['2023-12-31T23:59', 24287, '2023-12-01'],
  ['2024-01-01', 24288, '2024-01-01'],
  ['1900-01-15', 22800, '1900-01-01'],
])('%s lies in month %i', (date, month, firstDay) => {
  expect(monthToIndex(at(date))).toBe(month);
  expect(monthFromIndex(month)).toEqual(at(firstDay));
});

// February 2015 starts on a Sunday and fills four weeks exactly. March 2025 starts on a Saturday:
// 6 + 31 days need six weeks, or 42 cells, which leaves 5.
it.each([
  // month, before, of it, after
  ['2015-02', 0, 28, 0],
  ['2025-03', 6, 31, 5],
  ['2024-02', 4, 29, 2],
  ['2023-12', 5, 31, 6],
  ['2024-09', 0, 30, 5],
])('%s has %i days before it, %i and %i after', (text, before, days, after) => {
  const cells = calendarCellsForMonth(monthToIndex(at(`${text}-01`)));
  expect(cells.map(({ isCurrentMonth }) => isCurrentMonth)).toEqual([
    ...Array(before).fill(false),
    ...Array(days).fill(true),
    ...Array(after).fill(false),
  ]);
  for (const [place, { date }] of cells.entries()) {
    expect(date.getDay()).toBe(place % 7);
    expect(date.getHours()).toBe(0);
  }
});

describe('the bounds', () => {
  it.each([
    ['1900-01-01T10:00', '1900-01-01T10:00'],
    ['1899-12-31T23:00', '1900-01-01'],
    ['2024-02-29T18:01', '2024-02-29T18:00'],
    ['2000-06-15T08:30', '2000-06-15T08:30'],
  ])('hold %s at %s', (date, held) => expect(clampDate(at(date), range)).toEqual(at(held)));

  // `lastDate` is at 18:00, but the date is cut to midnight first, so 23:59 of that day still
  // passes.
  it.each([
    ['1899-12-31', true],
    ['1900-01-01', false],
    ['2024-02-29T23:59', false],
    ['2024-03-01', true],
  ])('%s is disabled: %s', (date, disabled) => expect(isDateDisabled(at(date), range)).toBe(disabled));

  it('give every year once', () => {
    const years = yearsForRange(range);
    expect([years.length, years[0], years[124]]).toEqual([125, 1900, 2024]);
  });
});
