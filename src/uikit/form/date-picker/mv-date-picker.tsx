/*
 * Opens a sheet from below as a screen of its own and answers with the day that was confirmed. The
 * sheet keeps the choice in its own state: the calendar replaces it with each day picked, and the
 * caller learns of it only when the screen closes. Confirming closes with the day, cancelling
 * without one.
 */
import { useRef, useState } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useProgress, useScreen } from '@/router/use-screen';
import { ModalLayer } from '@/uikit/core/overlay/modal-layer';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvMotion, mvColor, mvMotion, mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { Calendar } from './calendar';
import styles from './mv-date-picker.module.css';
import { type DateRange, MvDatePickerDateMath } from './mv-date-picker-date-math';

export interface MvDatePickerOptions extends DateRange {
  /** Held within the range. */
  readonly initialDate: Date;
  /** A blank text, here and below, gives way to the built-in one. */
  readonly title?: string | undefined;
  readonly cancelText?: string | undefined;
  readonly confirmText?: string | undefined;
}

export const MvDatePicker = {
  /** Lets the user pick one day. Ends with it, or with nothing when it isn't confirmed. */
  show(screen: ScreenContext, options: MvDatePickerOptions): Promise<Date | undefined> {
    const ms = MvMotion.resolveDuration(mvMotion.overlayEnter);
    return screen.open<Date>({ enterMs: ms, exitMs: ms, draw: () => <Sheet {...options} /> });
  },
};

function Sheet({ initialDate, title, cancelText, confirmText, ...range }: MvDatePickerOptions) {
  const screen = useScreen();
  // Clamped once, when the sheet is first drawn. An initial date within the range keeps its time
  // of day, and is returned with it if confirmed untouched; a day picked in the calendar is at
  // midnight.
  const [day, select] = useState(() => MvDatePickerDateMath.clampDate(initialDate, range));
  const place = useRef<HTMLDivElement>(null);
  const keyboardInset = useScreenMetrics((metrics) => metrics.keyboardInset);
  // Writes to the element itself, so the sheet and its calendar needn't be rendered to follow the
  // progress. The shift is a share of the element's own height: at `shown` 0.25 it sits 75% lower.
  useProgress((progress) => {
    if (!place.current) return;
    const shown = mvMotion.decelerate(progress);
    place.current.style.opacity = String(shown);
    place.current.style.transform = `translateY(${(1 - shown) * 100}%)`;
  });
  // Trimming only decides: a text with more than blanks in it is shown just as given.
  const heading = title?.trim() ? title : MvUikitTexts.datePickerTitle;
  return (
    <ModalLayer label={heading}>
      <div
        ref={place}
        className={styles.place}
        style={{ bottom: `max(var(--mv-safe-bottom), ${keyboardInset}px)` }}
      >
        <div className={styles.sheet}>
          <div className={styles.header}>
            <MvTapSurface
              className={styles.action}
              style={{ color: mvSemanticColors.textTertiary }}
              onTap={() => screen.close()}
            >
              {cancelText?.trim() ? cancelText : MvUikitTexts.datePickerCancel}
            </MvTapSurface>
            <div className={styles.title}>{heading}</div>
            <MvTapSurface
              className={styles.action}
              style={{ color: mvColor.primary, fontWeight: 600 }}
              onTap={() => screen.close(day)}
            >
              {confirmText?.trim() ? confirmText : MvUikitTexts.datePickerConfirm}
            </MvTapSurface>
          </div>
          <div className={styles.divider} />
          <Calendar day={day} range={range} onSelected={select} />
        </div>
      </div>
    </ModalLayer>
  );
}
