/*
 * Shows a bottom sheet with one wheel for the year and one for the month, and returns the choice
 * as a promise. `show` works out the months on offer and brings the wanted one into them before
 * the sheet opens. The wheels change only the sheet's own selection, which reaches the caller when
 * the user confirms; cancelling closes the sheet without a value.
 */
import { useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { r } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-year-month-picker-sheet.module.css';
import { Wheel } from './wheel';
import { PickableMonths, type YearMonth } from './year-month';

export interface MvYearMonthPickerSheetProps {
  /**
   * Must be among `months`: the year wheel finds its position with `indexOf`, which gives -1 for a
   * year that isn't listed.
   */
  readonly initial: YearMonth;
  readonly months: PickableMonths;
  readonly confirmColor?: string | undefined;
}

const ORANGE = '#ff8000';

export function MvYearMonthPickerSheet({
  initial,
  months,
  confirmColor = ORANGE,
}: MvYearMonthPickerSheetProps) {
  const screen = useScreen();
  // Each wheel replaces its own half and takes the other from the latest selection. The pair goes
  // through `clamp` each time, because a month on offer in one year may not be on offer in
  // another.
  const [selected, select] = useState(initial);
  const { years } = months;
  // Follows the selected year, so turning the year wheel can change what the month wheel lists.
  // That list has to start at January and have no gaps, as positions and months are converted by
  // one: position 8 is September.
  const monthsOfYear = months.of(selected.year);
  return (
    <div className={styles.sheet}>
      <div className={styles.header}>
        <MvTapSurface className={styles.cancel} borderRadius={r(8)} onTap={() => screen.close()}>
          {pick('取消', 'Cancel')}
        </MvTapSurface>
        <MvTapSurface
          className={styles.confirm}
          borderRadius={r(8)}
          style={{ color: confirmColor }}
          onTap={() => screen.close(selected)}
        >
          {pick('确认', 'Confirm')}
        </MvTapSurface>
      </div>
      <div className={styles.wheels}>
        <Wheel
          label={pick('年', 'Year')}
          items={years.map((year) => pick(`${year}年`, `${year}`))}
          index={years.indexOf(selected.year)}
          onChanged={(at) => select(({ month }) => months.clamp({ year: years[at] ?? selected.year, month }))}
        />
        <Wheel
          label={pick('月', 'Month')}
          items={monthsOfYear.map((month) => pick(`${month}月`, `${month}`))}
          index={selected.month - 1}
          onChanged={(at) => select(({ year }) => months.clamp({ year, month: at + 1 }))}
        />
      </div>
    </div>
  );
}

/** Lets the user pick a month that has been. Ends with it, or with nothing when it isn't confirmed. */
MvYearMonthPickerSheet.show = (
  screen: ScreenContext,
  wanted: YearMonth,
  confirmColor?: string,
): Promise<YearMonth | undefined> => {
  // The time is read once per opening, so the clamped start and both wheels go by the same range
  // while the sheet is open.
  const months = new PickableMonths(new Date(clock.now()));
  return MvBottomSheet.show<YearMonth>(
    screen,
    <MvYearMonthPickerSheet initial={months.clamp(wanted)} months={months} confirmColor={confirmColor} />,
    { showHeader: false, title: pick('选择月份', 'Choose a month') },
  );
};
