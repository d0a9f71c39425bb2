/*
 * Shows the cash bills of the INCOME account in one list by month, with a filter for the kind of
 * bill above it. The chosen month and the chosen kind are both page state and both part of the
 * query, so changing either asks assetBillsProvider for another list. Unlike the pages built on
 * BillsByFlow, there are no tabs here: income and expense stand together.
 */
import { useCallback, useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { assetBillsProvider } from '@/shared/asset/bills/asset-bills';
import { type Bill, type BillMonth, monthWithoutBills } from '@/shared/asset/bills/bill';
import { MineWalletBillBizCategoryTrigger } from '@/shared/asset/bills/mine-wallet-bill-biz-category-trigger';
import { MineWalletTransactionTile } from '@/shared/asset/bills/mine-wallet-transaction-tile';
import { MvMonthHeaderText, MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { MvMonthList } from '@/shared/months/mv-month-list';
import type { YearMonth } from '@/shared/months/year-month';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import cards from '../month-card.module.css';
import { incomeMonthSums } from './income-month-sums';
import styles from './mine-anchor-income-detail-page.module.css';

/** Premium numbers and the operators' corrections are no part of an anchor's income. */
const HIDDEN_TYPES = [4, 6];

/** How an anchor's income came and went. */
export function MineAnchorIncomeDetailPage() {
  // Null until the user picks a month in one of the headers.
  const [month, setMonth] = useState<YearMonth | null>(null);
  // Goes to the trigger as the current choice and to the query as the filter, so that what is
  // shown as chosen is also what is loaded.
  const [transactionType, setTransactionType] = useState(0);
  // The empty dependency list holds because React keeps setMonth the same for the life of the
  // component, and the rest comes from the module or the argument.
  const header = useCallback(
    (of: BillMonth) => (
      <div className={cards.month}>
        <MvMonthHeaderText
          year={of.year}
          month={of.month}
          style={MvMonthHeaderTextStyle.lightCard}
          onPicked={setMonth}
        />
        {incomeMonthSums(of)}
      </div>
    ),
    [],
  );
  // With no bills at all there is no month card from the list, so emptyView builds one itself from
  // the same header and the same empty message.
  return (
    <MvAppScaffold
      title={pick('收支明细', 'Income details')}
      backgroundMode="twoColors"
      body={
        <div className={styles.page}>
          <div className={styles.filter}>
            <MineWalletBillBizCategoryTrigger
              code={transactionType}
              onChanged={setTransactionType}
              hidden={HIDDEN_TYPES}
              allLabel={pick('全部账单', 'All bills')}
            />
          </div>
          <MvMonthList
            list={assetBillsProvider({ accountType: 'INCOME', assetCode: 'CASH', month, transactionType })}
            monthHeader={header}
            monthClassName={cards.card as string}
            entryBuilder={tile}
            entryKey={idOf}
            emptyMonth={nothing}
            emptyView={
              <section className={cards.card}>
                {header(thisMonth())}
                {nothing()}
              </section>
            }
            failedMessage={pick('明细加载失败', 'Failed to load details')}
          />
        </div>
      }
    />
  );
}

const tile = (bill: Bill) => (
  <div className={styles.bill}>
    <MineWalletTransactionTile bill={bill} />
  </div>
);
const idOf = ({ id }: Bill) => id;

/** Also without any bill the months are there to look through. */
function thisMonth(): BillMonth {
  // The year and month are those of the device's time zone. getMonth counts from 0, so January
  // comes as 0 and is passed on as 1.
  const now = new Date(clock.now());
  return monthWithoutBills({ year: now.getFullYear(), month: now.getMonth() + 1 });
}

function nothing() {
  return (
    <EmptyView picture={AppSvgIcon.mineNull} message={pick('无收支明细', 'No income or expense records')} />
  );
}
