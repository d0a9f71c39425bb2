/*
 * Shows the months of a range as the pages of a vertical pager, with a list of years that takes
 * their place while `isPickingYear` is set. The month shown is worked out from the pager's
 * position alone; the arrows, a picked day and a picked year change it by moving the pager through
 * `turnTo` or `jumpTo`. The selected day belongs to the parent, which is told of a picked one
 * through `onSelected` and passes it back as `day`.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { mvColor, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './calendar.module.css';
import { MonthGrid } from './month-grid';
import { type DateRange, MvDatePickerDateMath } from './mv-date-picker-date-math';
import { YearGrid } from './year-grid';

const { monthFromIndex, monthToIndex } = MvDatePickerDateMath;

export interface CalendarProps {
  readonly day: Date;
  readonly range: DateRange;
  readonly onSelected: (day: Date) => void;
}

/** One month after the other, or the years to jump to. */
export function Calendar({ day, range, onSelected }: CalendarProps) {
  // Pages count from the first month of the range. From January 1900 to February 2024, `first` is
  // 22800 and `last` 24289, which makes 1490 pages, and January 2024 is page 1488. `day` has to
  // lie in the range, since it isn't clamped here.
  const first = monthToIndex(range.firstDate);
  const last = monthToIndex(range.lastDate);
  const pages = usePagerController(monthToIndex(day) - first);
  const month = first + usePagerIndex(pages);
  // Both views stay mounted and only swap a class, so the pager isn't built anew after the years
  // were up.
  const [isPickingYear, pickYear] = useState(false);

  // Doesn't clamp: the arrows are disabled at the first and the last month.
  const turnTo = (next: number) => pages.animateTo(next - first, mvMotion.slow, mvMotion.decelerate);
  const jumpTo = (next: number) => pages.jumpTo(Math.min(last, Math.max(first, next)) - first);

  const shown = monthFromIndex(month);
  const year = shown.getFullYear();
  return (
    <div className={styles.calendar}>
      <div className={styles.header}>
        <MonthButton
          icon={AppSvgIcon.icBackLeft}
          label={pick('上个月', 'Previous month')}
          disabled={isPickingYear || month <= first}
          onTap={() => turnTo(month - 1)}
        />
        <MvTapSurface
          className={styles.month}
          aria-expanded={isPickingYear}
          onTap={() => pickYear(!isPickingYear)}
        >
          <span>
            {isPickingYear
              ? MvUikitTexts.formatDatePickerYear(year)
              : MvUikitTexts.formatDatePickerMonthYear(shown)}
          </span>
          <span className={styles.chevron}>
            <LineGlyph path="M30 40 50 60 70 40" strokeWidth={9} />
          </span>
        </MvTapSurface>
        <MonthButton
          icon={AppSvgIcon.icBackRight}
          label={pick('下个月', 'Next month')}
          disabled={isPickingYear || month >= last}
          onTap={() => turnTo(month + 1)}
        />
      </div>
      <div className={styles.weekdays}>
        {MvUikitTexts.datePickerWeekdayLabels.map((label, weekday) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: some days share their letter.
          <div key={weekday}>{label}</div>
        ))}
      </div>
      <div className={styles.views}>
        <div className={`${styles.view} ${styles.months} ${isPickingYear ? '' : styles.shown}`}>
          <Pager
            controller={pages}
            count={last - first + 1}
            axis="y"
            ahead={1}
            page={(page) => (
              <MonthGrid
                month={first + page}
                day={day}
                range={range}
                onSelected={(picked) => {
                  // A day at the edge of the grid may belong to a neighbouring month, so the pager
                  // goes there too.
                  jumpTo(monthToIndex(picked));
                  onSelected(picked);
                }}
              />
            )}
          />
        </div>
        <div className={`${styles.view} ${isPickingYear ? styles.shown : ''}`}>
          <YearGrid
            year={year}
            range={range}
            isOpen={isPickingYear}
            onSelected={(picked) => {
              // Keeps the month and changes the year. From March 2023 to 2024 that asks for 24278
              // + 12 = 24290; with February 2024 as the last month, `jumpTo` holds it at 24289.
              jumpTo(month + (picked - year) * 12);
              pickYear(false);
            }}
          />
        </div>
      </div>
    </div>
  );
}

interface MonthButtonProps {
  readonly icon: string;
  readonly label: string;
  readonly disabled: boolean;
  readonly onTap: () => void;
}

function MonthButton({ icon, label, disabled, onTap }: MonthButtonProps) {
  return (
    <MvTapSurface className={styles.step} aria-label={label} disabled={disabled} onTap={onTap}>
      <MvSvg icon={icon} size={20} color={mvColor.textPrimary} />
    </MvTapSurface>
  );
}
