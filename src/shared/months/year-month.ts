export interface YearMonth {
  readonly year: number;
  /** From 1 to 12. */
  readonly month: number;
}

/** There are no books from before. */
const EARLIEST_YEAR = 2026;
const MONTHS_OF_A_YEAR = 12;

/** The months that can be picked: from the first of the books to the one of `today`. */
export class PickableMonths {
  readonly years: readonly number[];
  private readonly latest: YearMonth;

  constructor(today: Date) {
    const thisYear = today.getFullYear();
    // A clock that is far behind leaves one whole year.
    this.latest =
      thisYear < EARLIEST_YEAR
        ? { year: EARLIEST_YEAR, month: MONTHS_OF_A_YEAR }
        : { year: thisYear, month: today.getMonth() + 1 };
    const count = this.latest.year - EARLIEST_YEAR + 1;
    this.years = Array.from({ length: count }, (_, at) => EARLIEST_YEAR + at);
  }

  of(year: number): readonly number[] {
    const count = year === this.latest.year ? this.latest.month : MONTHS_OF_A_YEAR;
    return Array.from({ length: count }, (_, at) => at + 1);
  }

  /** The nearest one that can be picked: first of the years, then of its months. */
  clamp({ year, month }: YearMonth): YearMonth {
    const nearest = Math.min(this.latest.year, Math.max(EARLIEST_YEAR, year));
    return { year: nearest, month: Math.min(this.of(nearest).length, Math.max(1, month)) };
  }
}
