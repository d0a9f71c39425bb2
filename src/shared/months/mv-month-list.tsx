import { type ReactNode, useCallback } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { MvPagedList, type MvPagedListProps } from '@/uikit/data-display/list/mv-paged-list';
import { WindowedRows } from '@/uikit/data-display/list/windowed-rows';
import type { MonthOf } from './month-of';
import styles from './mv-month-list.module.css';

type Given = 'itemBuilder' | 'itemKey' | 'expectedHeight' | 'separator' | 'canRefresh';

export interface MvMonthListProps<T, M extends MonthOf<T>> extends Omit<MvPagedListProps<M>, Given> {
  /** Stays at the top while its month scrolls past, and needs a ground of its own. */
  readonly monthHeader: (month: M) => ReactNode;
  readonly entryBuilder: (entry: T, index: number) => ReactNode;
  readonly entryKey: (entry: T) => string;
  /** Roughly how high an entry is. */
  readonly entryHeight?: number;
  /** What stands beneath the header of a month without entries. */
  readonly emptyMonth?: (month: M) => ReactNode;
  /** Of each month, where months are cards. */
  readonly monthClassName?: string;
}

/**
 * Bills, income or gifts, month by month. Its list's items are months: `joinMonths` is their `join`, and of a month that
 * was chosen and has nothing, one without entries, so that the user can choose another.
 */
export function MvMonthList<T, M extends MonthOf<T>>({
  monthHeader,
  entryBuilder,
  entryKey,
  entryHeight = 72,
  emptyMonth,
  monthClassName,
  ...list
}: MvMonthListProps<T, M>) {
  const section = useCallback(
    (month: M) => (
      <section className={monthClassName}>
        <div className={styles.header}>{monthHeader(month)}</div>
        {month.entries.length > 0 ? (
          <WindowedRows
            items={month.entries}
            itemBuilder={entryBuilder}
            itemKey={entryKey}
            expectedHeight={entryHeight}
          />
        ) : (
          emptyMonth?.(month)
        )}
      </section>
    ),
    [monthHeader, entryBuilder, entryKey, entryHeight, emptyMonth, monthClassName],
  );
  const isEmpty = useWatch(list.list, ({ items }) => items.every(({ entries }) => entries.length === 0));
  return (
    <MvPagedList
      {...list}
      // An empty month has said it already.
      {...(isEmpty && { endText: '' })}
      canRefresh
      itemBuilder={section}
      itemKey={({ year, month }) => `${year}-${month}`}
      expectedHeight={entryHeight * 20}
    />
  );
}
