/*
 * Shows the bills of one account on two tabs, income and expense, each a list grouped by month.
 * BillsByFlow holds the chosen month and hands it to both tabs along with the caller's row, styles
 * and messages. Picking a month in a header sets that state, which changes the query each Bills
 * passes to assetBillsProvider.
 */
import { type ReactNode, useCallback, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { assetBillsProvider, type BillsWanted } from '@/shared/asset/bills/asset-bills';
import type { Bill, BillMonth } from '@/shared/asset/bills/bill';
import { MvMonthHeaderText, type MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { MvMonthList } from '@/shared/months/mv-month-list';
import type { YearMonth } from '@/shared/months/year-month';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import type { MvTabBarProps } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import cards from '../month-card.module.css';

export interface BillsByFlowProps extends Pick<BillsWanted, 'accountType' | 'assetCode'> {
  readonly row: (bill: Bill) => ReactNode;
  readonly monthStyle: MvMonthHeaderTextStyle;
  /** At the right of a month. */
  readonly monthSums?: (month: BillMonth) => ReactNode;
  readonly emptyMessage: string;
  readonly tabBar?: MvTabBarProps;
}

/** What came into an account and what left it, each with its tab. A chosen month holds for both. */
export function BillsByFlow({ tabBar, ...list }: BillsByFlowProps) {
  // Null until a month is picked. The state sits above the tabs, so that a pick on one also
  // applies to the other.
  const [month, setMonth] = useState<YearMonth | null>(null);
  const page = (flowTab: 'INCOME' | 'EXPENSE') => (
    <Bills {...list} flowTab={flowTab} month={month} onMonthPicked={setMonth} />
  );
  return (
    <MvTabPages
      {...tabBar}
      tabs={[
        { label: pick('收入', 'Income'), page: page('INCOME') },
        { label: pick('支出', 'Expense'), page: page('EXPENSE') },
      ]}
    />
  );
}

interface BillsProps extends Omit<BillsByFlowProps, 'tabBar'> {
  readonly flowTab: 'INCOME' | 'EXPENSE';
  readonly month: YearMonth | null;
  readonly onMonthPicked: (month: YearMonth) => void;
}

/**
 * What is left in wanted is the query itself: accountType, assetCode, flowTab and month. A new
 * prop that is only for display has to be taken out here by name, or it ends up in the query.
 */
function Bills({ row, monthStyle, monthSums, emptyMessage, onMonthPicked, ...wanted }: BillsProps) {
  const header = useCallback(
    (month: BillMonth) => (
      <div className={cards.month}>
        <MvMonthHeaderText
          year={month.year}
          month={month.month}
          style={monthStyle}
          onPicked={onMonthPicked}
        />
        {monthSums?.(month)}
      </div>
    ),
    [monthStyle, monthSums, onMonthPicked],
  );
  // Used in two ways below: as a function for a month without bills, and called at once for a list
  // without any.
  const nothing = useCallback(
    () => <EmptyView picture={AppSvgIcon.mineNull} message={emptyMessage} />,
    [emptyMessage],
  );
  return (
    <MvMonthList
      list={assetBillsProvider(wanted)}
      header={<div className={cards.top} />}
      monthHeader={header}
      monthClassName={cards.card as string}
      entryBuilder={row}
      entryKey={idOf}
      emptyMonth={nothing}
      emptyView={nothing()}
      failedMessage={pick('明细加载失败', 'Failed to load details')}
    />
  );
}

const idOf = ({ id }: Bill) => id;
