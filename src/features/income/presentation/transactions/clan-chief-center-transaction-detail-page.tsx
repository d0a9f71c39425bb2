/*
 * Shows the income and expense bills of the FAMILY_INCOME account, with the sums of each month in
 * its header. The page only configures BillsByFlow, which does the loading, the tabs and the month
 * choice; the row drawn for each bill is its own. Tapping a row opens the profile of the bill's
 * other party.
 */
import { pick } from '@/core/l10n/pick';
import { formatMonthAndDay } from '@/core/time/date-formats';
import { useScreen } from '@/router/use-screen';
import { type Bill, billTitle, signedAmount } from '@/shared/asset/bills/bill';
import { BillCounterparty } from '@/shared/asset/bills/mine-wallet-transaction-tile';
import { MineWalletTransactionTitleRow } from '@/shared/asset/bills/mine-wallet-transaction-title-row';
import { MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { BillIcon } from './bill-icon';
import { BillsByFlow } from './bills-by-flow';
import styles from './income-bill-row.module.css';
import { incomeMonthSums } from './income-month-sums';

/** How the income of a clan's chief came and went. */
export function ClanChiefCenterTransactionDetailPage() {
  return (
    <MvAppScaffold
      title={pick('收支明细', 'Transaction Details')}
      backgroundMode="clanChiefCenter"
      body={
        <BillsByFlow
          accountType="FAMILY_INCOME"
          assetCode=""
          row={row}
          monthStyle={MvMonthHeaderTextStyle.clanChiefLight}
          monthSums={incomeMonthSums}
          emptyMessage={pick('暂无收入/支出记录', 'No income/expense records yet')}
          tabBar={{ type: 'bar' }}
        />
      }
    />
  );
}

/**
 * Row calls a hook, so it has to be rendered as a component and not called as a plain function.
 * Being defined outside the page, this wrapper stays the same function on every render.
 */
const row = (bill: Bill) => <Row bill={bill} />;

function Row({ bill }: { bill: Bill }) {
  const screen = useScreen();
  // Both may be missing, and the row then leaves out that part. The time of day is cut from
  // toTimeString, which is in the device's time zone: "14:05:09 GMT+0800" gives "14:05:09".
  const { targetSnap: other, createTime } = bill;
  // Without a user id there is no profile to open, so the row gets no onTap.
  const otherId = other?.userId;
  return (
    <MvTapSurface
      className={styles.row}
      onTap={otherId ? () => void AppRouteFacade.pushUserProfile(screen, otherId) : undefined}
    >
      <BillIcon bill={bill} />
      <div className={styles.words}>
        <MineWalletTransactionTitleRow title={billTitle(bill)} giftValue={bill.giftTotalCashAmount} />
        {other && <BillCounterparty {...other} />}
        {createTime && (
          <div className={styles.detail}>
            {formatMonthAndDay(createTime)} {createTime.toTimeString().slice(0, 8)}
          </div>
        )}
      </div>
      <div className={styles.amount}>{signedAmount(bill)}</div>
    </MvTapSurface>
  );
}
