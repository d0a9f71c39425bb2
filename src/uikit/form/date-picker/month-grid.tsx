/*
 * Lays out the whole weeks of one month as buttons, a day on each, and marks today, the selected
 * day and the days of other months. A day outside the range is disabled; a tap on another hands
 * its midnight to `onSelected`.
 */
import { clock } from '@/core/async/clock';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './month-grid.module.css';
import { type DateRange, MvDatePickerDateMath } from './mv-date-picker-date-math';

export interface MonthGridProps {
  readonly month: number;
  /** The selected one. */
  readonly day: Date;
  readonly range: DateRange;
  readonly onSelected: (day: Date) => void;
}

export function MonthGrid({ month, day, range, onSelected }: MonthGridProps) {
  const { calendarCellsForMonth, dateOnly, isDateDisabled } = MvDatePickerDateMath;
  // Cells are dated at local midnight, so both days lose their time before they are compared:
  // 18:00 on 29 February has to match the cell of the 29th.
  const selected = dateOnly(day).getTime();
  const today = dateOnly(new Date(clock.now())).getTime();
  return (
    <div className={styles.grid}>
      {calendarCellsForMonth(month).map(({ date, isCurrentMonth }) => {
        const looks = [
          styles.day,
          !isCurrentMonth && styles.outside,
          date.getTime() === today && styles.today,
          date.getTime() === selected && styles.selected,
        ];
        return (
          <div key={date.getTime()} className={styles.cell}>
            <MvTapSurface
              className={looks.filter(Boolean).join(' ')}
              aria-pressed={date.getTime() === selected}
              disabled={isDateDisabled(date, range)}
              onTap={() => onSelected(date)}
            >
              {date.getDate()}
            </MvTapSurface>
          </div>
        );
      })}
    </div>
  );
}
