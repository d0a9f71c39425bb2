/*
 * Shows the income and expense bills of the PARTNER_WALLET account on a dark page. As on the page
 * of the clan's chief, BillsByFlow does the work, but no monthSums is passed, so the month headers
 * carry no totals. The rows can't be tapped.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { formatBackendDateTime } from '@/core/time/date-formats';
import { type Bill, billTypeTitle, billWords } from '@/shared/asset/bills/bill';
import { MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { DarkPage } from '@/shared/scaffold/dark-page';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { mvDialogGold } from '@/uikit/feedback/dialog/mv-styled-dialog';
import { w } from '@/uikit/foundation/design-units';
import { BillIcon } from './bill-icon';
import { BillsByFlow } from './bills-by-flow';
import styles from './income-bill-row.module.css';

/**
 * The as const keeps type as the literal "bar" instead of any string, which the tab bar's props
 * can then accept.
 */
const tabBar = {
  type: 'bar',
  indicatorGradient: mvDialogGold,
  indicatorWidth: w(24),
  labelColor: '#ffffff',
  unselectedLabelColor: '#a6a6a6',
  selectedFontWeight: 600,
} as const;

/** How a partner's income came and went. */
export function PartnerCenterTransactionDetailPage() {
  return (
    <DarkPage
      title={pick('收支明细', 'Transaction Details')}
      body={
        <BillsByFlow
          accountType="PARTNER_WALLET"
          assetCode="CASH"
          row={row}
          monthStyle={MvMonthHeaderTextStyle.partnerDark}
          emptyMessage={pick('暂无记录', 'No records yet')}
          tabBar={tabBar}
        />
      }
    />
  );
}

/**
 * A plain function will do because it calls no hook. The title takes the first value that isn't
 * empty: without bill words a nickname "Ann" is shown, and without a nickname the user id. The ||
 * also passes over empty strings, where ?? would keep them. The type title at the side falls back
 * to the commission text in the same way.
 */
const row = (bill: Bill) => {
  const { targetSnap: other, createTime, changeAmount } = bill;
  return (
    <div className={styles.row}>
      <BillIcon bill={bill} ground={AppLocalImageEnum.partnerIconBj} />
      <div className={styles.words}>
        <div className={styles.title}>{billWords(bill) || other?.nickName || other?.userId}</div>
        {createTime && <div className={styles.detail}>{formatBackendDateTime(createTime)}</div>}
      </div>
      <div className={styles.side}>
        <div className={styles.amount}>{AmountFormatter.payAmountYuan(changeAmount)}</div>
        <div className={styles.detail}>
          {billTypeTitle(bill) || pick('消费提成', 'Consumption Commission')}
        </div>
      </div>
    </div>
  );
};
