/*
 * Shows the diamond bills month by month, with a filter by transaction type above the list. The
 * page holds the picked month and type, and both go into the arguments of assetBillsProvider, so
 * that changing either one asks for another list. Each month's header shows its sums and opens a
 * picker, whose choice comes back up through setMonth.
 */
import { useCallback, useState } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { assetBillsProvider } from '@/shared/asset/bills/asset-bills';
import type { Bill, BillMonth } from '@/shared/asset/bills/bill';
import { MineWalletBillBizCategoryTrigger } from '@/shared/asset/bills/mine-wallet-bill-biz-category-trigger';
import { MineWalletTransactionTile } from '@/shared/asset/bills/mine-wallet-transaction-tile';
import { MvMonthList } from '@/shared/months/mv-month-list';
import { MvYearMonthPickerSheet } from '@/shared/months/mv-year-month-picker-sheet';
import type { YearMonth } from '@/shared/months/year-month';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { r, w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-wallet-transactions-page.module.css';

/** How the user's diamonds came and went. */
export function MineWalletTransactionsPage() {
  // Stays null until a month is picked; after that a pick can only replace it with another month.
  const [month, setMonth] = useState<YearMonth | null>(null);
  const [transactionType, setTransactionType] = useState(0);
  // React keeps setMonth the same between renders, so the empty dependency list is right and the
  // list gets the same function every time. The month's fields are spread into the header's props.
  const monthHeader = useCallback((of: BillMonth) => <MonthHeader {...of} onPicked={setMonth} />, []);
  return (
    <MvAppScaffold
      title={pick('钻石明细', 'Diamond Details')}
      backgroundColor="var(--mv-color-surface)"
      body={
        <div className={styles.page}>
          <div className={styles.filter}>
            <MineWalletBillBizCategoryTrigger code={transactionType} onChanged={setTransactionType} />
          </div>
          <MvMonthList
            list={assetBillsProvider({
              accountType: 'WALLET',
              assetCode: 'DIAMOND',
              flowTab: 'ALL',
              month,
              transactionType,
            })}
            monthHeader={monthHeader}
            entryBuilder={tile}
            entryKey={idOf}
            emptyMonth={nothingIn}
            emptyView={
              <EmptyView
                picture={AppSvgIcon.mineNull}
                message={pick('暂无钻石明细可以查看', 'No diamond transactions to view')}
              />
            }
            failedMessage={pick('明细加载失败', 'Failed to load details')}
          />
        </div>
      }
    />
  );
}

/**
 * This and the other list helpers below stand outside the component, so they keep their identity
 * from one render to the next.
 */
const tile = (bill: Bill) => <MineWalletTransactionTile bill={bill} />;
/**
 * Serves as the entry key, so a bill is known by its id and not by its place in the list.
 */
const idOf = ({ id }: Bill) => id;

/**
 * Pads to two digits: 3 becomes '03', while 12 stays as it is.
 */
const two = (number: number) => String(number).padStart(2, '0');
/**
 * March 2024 reads '2024年03月' or '2024-03', depending on the language.
 */
const nameOf = ({ year, month }: YearMonth) => pick(`${year}年${two(month)}月`, `${year}-${two(month)}`);

const nothingIn = (month: BillMonth) => (
  <EmptyView
    picture={AppSvgIcon.mineNull}
    message={pick(`${nameOf(month)}无钻石明细`, `No diamond transactions for ${nameOf(month)}`)}
  />
);

/**
 * Takes the fields of a month directly as props, which is what lets the page spread a BillMonth
 * into it.
 */
interface MonthHeaderProps extends BillMonth {
  readonly onPicked: (month: YearMonth) => void;
}

/**
 * The rest pattern gathers the month's fields into one object again, for the picker and for
 * nameOf.
 */
function MonthHeader({ onPicked, ...of }: MonthHeaderProps) {
  const screen = useScreen();
  // Formatted ahead of the markup, because the Chinese and the English wording of each sum both
  // use the result.
  const [income, expense] = [
    AmountFormatter.amount(of.incomeAmount),
    AmountFormatter.amount(of.expenseAmount),
  ];
  // Waits for the sheet's answer. A null or otherwise falsy one leaves the month as it was, so the
  // list isn't asked for again.
  const change = async () => {
    const picked = await MvYearMonthPickerSheet.show(screen, of, mvAccent);
    if (picked) onPicked(picked);
  };
  // The month's own label goes first; nameOf steps in when it is empty or missing.
  return (
    <div className={styles.header}>
      <MvTapSurface className={styles.month} borderRadius={r(4)} onTap={() => void change()}>
        {of.label || nameOf(of)}
        <MvSvg icon={AppSvgIcon.downArrow} size={w(5)} color="#333333" />
      </MvTapSurface>
      <div className={styles.sums}>
        <span>{pick(`收入 ${income} 钻石`, `Income ${income} diamonds`)}</span>
        <span>{pick(`转出 ${expense} 钻石`, `Out ${expense} diamonds`)}</span>
      </div>
    </div>
  );
}
