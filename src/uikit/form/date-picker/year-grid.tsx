/*
 * Lists the years of a range and marks the given one. When `isOpen` turns true, the list is
 * scrolled to that year before the browser paints.
 */
import { useLayoutEffect, useRef } from 'react';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type DateRange, MvDatePickerDateMath } from './mv-date-picker-date-math';
import styles from './year-grid.module.css';

export interface YearGridProps {
  readonly year: number;
  readonly range: DateRange;
  readonly isOpen: boolean;
  readonly onSelected: (year: number) => void;
}

/** Opens where its year is. */
export function YearGrid({ year, range, isOpen, onSelected }: YearGridProps) {
  const grid = useRef<HTMLDivElement>(null);
  // Runs when `isOpen` changes and not when `year` does, so a new year alone doesn't move the
  // list.
  useLayoutEffect(() => {
    const shown = grid.current?.querySelector<HTMLElement>('[aria-pressed="true"]');
    if (isOpen && shown) shown.parentElement?.scrollTo({ top: shown.offsetTop - GAP });
  }, [isOpen]);
  return (
    <div ref={grid} className={styles.grid}>
      {MvDatePickerDateMath.yearsForRange(range).map((listed) => (
        <MvTapSurface
          key={listed}
          className={styles.year}
          aria-pressed={listed === year}
          onTap={() => onSelected(listed)}
        >
          {MvUikitTexts.formatDatePickerYear(listed)}
        </MvTapSurface>
      ))}
    </div>
  );
}

/**
 * Room left above the year: at an offset of 1200 the list scrolls to 1192.
 */
const GAP = 8;
