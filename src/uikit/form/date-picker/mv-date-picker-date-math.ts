/**
 * The calendar behind the date picker. Dates are local, weeks start on Sunday, and a month is an index that counts
 * from January of the year 0, so that the one after December is one more.
 */
export interface DateRange {
  readonly firstDate: Date;
  readonly lastDate: Date;
}

export interface MvDatePickerCalendarCell {
  /** Midnight of the day. */
  readonly date: Date;
  /** False for the days of other months that fill the first and the last week. */
  readonly isCurrentMonth: boolean;
}

export const MvDatePickerDateMath = {
  monthToIndex: (date: Date): number => date.getFullYear() * 12 + date.getMonth(),

  /** Its first day. */
  monthFromIndex: (month: number): Date => new Date(Math.floor(month / 12), month % 12),

  dateOnly: (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate()),

  /** Compares the time of day too. */
  clampDate(date: Date, { firstDate, lastDate }: DateRange): Date {
    if (date < firstDate) return firstDate;
    return date > lastDate ? lastDate : date;
  },

  /** The last day can be picked until midnight. */
  isDateDisabled(date: Date, { firstDate, lastDate }: DateRange): boolean {
    const day = MvDatePickerDateMath.dateOnly(date);
    return day < MvDatePickerDateMath.dateOnly(firstDate) || day > lastDate;
  },

  yearsForRange({ firstDate, lastDate }: DateRange): readonly number[] {
    const first = firstDate.getFullYear();
    return Array.from({ length: lastDate.getFullYear() - first + 1 }, (_, at) => first + at);
  },

  /** Whole weeks, with the days of other months at both ends. */
  calendarCellsForMonth(month: number): readonly MvDatePickerCalendarCell[] {
    const first = MvDatePickerDateMath.monthFromIndex(month);
    const lead = first.getDay();
    const days = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate();
    return Array.from({ length: Math.ceil((lead + days) / 7) * 7 }, (_, at) => {
      const date = new Date(first.getFullYear(), first.getMonth(), at - lead + 1);
      return { date, isCurrentMonth: date.getMonth() === first.getMonth() };
    });
  },
};
