/*
 * Shows a month and year as the heading of a part of a list, and lets the user change them where
 * the caller passes `onPicked`. A tap then opens the picker sheet at the shown month and hands the
 * choice to that callback. The component keeps no month of its own, so the heading changes only
 * when the caller passes other props.
 */
import type { CSSProperties } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { r, sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-month-header-text.module.css';
import { MvYearMonthPickerSheet } from './mv-year-month-picker-sheet';
import type { YearMonth } from './year-month';

/**
 * Shares its name with the constant below: this one is the type, that one the value, and one
 * import brings both.
 */
export interface MvMonthHeaderTextStyle {
  readonly monthStyle: CSSProperties;
  readonly yearStyle: CSSProperties;
  /**
   * Left out, the picker sheet uses its own default colour.
   */
  readonly pickerConfirmColor?: string;
}

/**
 * Without a `fontFamily` the property stays undefined, so the text inherits its font. With one,
 * the app's font follows as the fallback: 'Roboto' becomes 'Roboto, var(--mv-font-family)'.
 */
const letters = (color: string, size: number, fontWeight = 400, fontFamily?: string): CSSProperties => ({
  color,
  fontSize: sp(size),
  fontWeight,
  fontFamily: fontFamily && `${fontFamily}, var(--mv-font-family)`,
});

/** The looks of the lists that go by months. */
export const MvMonthHeaderTextStyle = {
  clanChiefLight: {
    monthStyle: letters('#333333', 16, 500),
    yearStyle: letters('#a6a6a6', 13),
  },
  lightCard: {
    monthStyle: letters('#262626', 16, 600, 'Roboto'),
    yearStyle: letters('#a6a6a6', 13, 400, 'Roboto'),
  },
  partnerDark: {
    monthStyle: letters('#ffffff', 16),
    yearStyle: letters('#d9d9d9', 13),
    pickerConfirmColor: '#e8c07a',
  },
} satisfies Record<string, MvMonthHeaderTextStyle>;

export interface MvMonthHeaderTextProps extends YearMonth {
  readonly style: MvMonthHeaderTextStyle;
  /** With it, a tap lets the user pick another month. */
  readonly onPicked?: ((picked: YearMonth) => void) | undefined;
}

/** The month that a part of a list belongs to. */
export function MvMonthHeaderText({ year, month, style, onPicked }: MvMonthHeaderTextProps) {
  const screen = useScreen();
  const { monthStyle, yearStyle, pickerConfirmColor } = style;
  const change = async () => {
    const picked = await MvYearMonthPickerSheet.show(screen, { year, month }, pickerConfirmColor);
    // Nothing is picked when the sheet closes without a confirmation, and the caller then hears
    // nothing.
    if (picked) onPicked?.(picked);
  };
  // September 2026 reads '09月/2026年' in Chinese and '09/2026' in English. Without `onPicked` the
  // surface gets no tap handler and the arrow is left out, so the heading doesn't look like a
  // button.
  return (
    <MvTapSurface className={styles.header} borderRadius={r(8)} onTap={onPicked && change}>
      <span>
        <span style={monthStyle}>
          {String(month).padStart(2, '0')}
          {pick('月', '')}
        </span>
        <span style={{ ...yearStyle, fontWeight: 700 }}>/</span>
        <span style={yearStyle}>
          {year}
          {pick('年', '')}
        </span>
      </span>
      {onPicked && <MvSvg icon={AppSvgIcon.down} size={w(12)} color={yearStyle.color} />}
    </MvTapSurface>
  );
}
