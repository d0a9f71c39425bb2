/*
 * Lists the withdrawals of one account by month and opens an order's detail page when its row is
 * tapped. The account type picks both the scaffold and the look of the month headers. Records uses
 * one provider handle in two ways: MvMonthList draws from it, and useHandle gives the object that
 * reloads on a notification. What the detail page reports through onRead travels back through the
 * row to that same object, so the list and the detail page work on the same orders.
 */
import { useCallback } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import type { IncomeAccountType } from '@/shared/asset/own-balance';
import { MvMonthHeaderText, MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { MvMonthList } from '@/shared/months/mv-month-list';
import type { YearMonth } from '@/shared/months/year-month';
import { useWhenNotified } from '@/shared/notifications/use-when-notified';
import { DarkPage } from '@/shared/scaffold/dark-page';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { withdrawOrdersProvider } from '../../data/withdraw-orders';
import {
  formatDetailTime,
  type MineWithdrawOrder,
  withdrawStatusOf,
  withdrawStatusWords,
  withdrawTargetOf,
} from '../../domain/withdraw-order';
import cards from '../month-card.module.css';
import {
  MineAnchorWithdrawDetailPage,
  type MineAnchorWithdrawDetailPageProps,
} from './mine-anchor-withdraw-detail-page';
import styles from './mine-withdraw-records-page.module.css';

export interface MineWithdrawRecordsPageProps {
  readonly accountTypeCode: IncomeAccountType;
}

export const MineAnchorWithdrawRecordsPage = () => <MineWithdrawRecordsPage accountTypeCode="INCOME" />;

/** Every withdrawal from one account. A partner's page is dark, like all of theirs. */
export function MineWithdrawRecordsPage({ accountTypeCode }: MineWithdrawRecordsPageProps) {
  const title = pick('提现记录', 'Withdraw records');
  const body = <Records accountTypeCode={accountTypeCode} />;
  if (accountTypeCode === 'PARTNER_WALLET') return <DarkPage title={title} body={body} />;
  return <MvAppScaffold title={title} backgroundMode="twoColors" body={body} />;
}

function Records({ accountTypeCode }: MineWithdrawRecordsPageProps) {
  // This repeats the test by which the page picks its scaffold. The two have to agree, or the
  // header text would be styled for the wrong background.
  const look = MvMonthHeaderTextStyle[accountTypeCode === 'PARTNER_WALLET' ? 'partnerDark' : 'lightCard'];
  const header = useCallback(
    ({ year, month }: YearMonth) => (
      <div className={cards.month}>
        <MvMonthHeaderText year={year} month={month} style={look} />
      </div>
    ),
    [look],
  );
  const list = withdrawOrdersProvider(accountTypeCode);
  const orders = useHandle(list);
  // A notification starts a reload that nothing here waits for; the result reaches the screen
  // through the list itself.
  useWhenNotified(() => void orders.load());
  // The callback changes only when orders does, so MvMonthList gets the same entryBuilder across
  // ordinary renders.
  const row = useCallback(
    (order: MineWithdrawOrder) => <OrderRow order={order} onRead={(read) => orders.renew(read)} />,
    [orders],
  );
  return (
    <MvMonthList
      list={list}
      monthHeader={header}
      monthClassName={cards.card as string}
      entryBuilder={row}
      entryKey={keyOf}
      emptyView={<EmptyView message={pick('暂无提现记录', 'No withdrawal records')} />}
      failedMessage={pick('加载提现记录失败', 'Failed to load withdrawal records')}
    />
  );
}

/**
 * The order number goes before the id, and ?? passes over null and undefined only: orderNo "A1"
 * with id "7" gives "A1", and a null orderNo gives "7".
 */
const keyOf = ({ id, orderNo }: MineWithdrawOrder) => orderNo ?? id ?? '';

interface OrderRowProps extends Pick<MineAnchorWithdrawDetailPageProps, 'onRead'> {
  readonly order: MineWithdrawOrder;
}

function OrderRow({ order, onRead }: OrderRowProps) {
  const screen = useScreen();
  const status = withdrawStatusOf(order);
  // A number of nothing but spaces trims to an empty string, which counts as missing below. Such a
  // row gets no onTap, because the detail page can't be opened without an order number.
  const orderNo = order.orderNo?.trim();
  // Compared with null rather than tested for truth, so an amount of 0 is still shown. For null
  // the expression is false, which React draws as nothing.
  const { withdrawAmount } = order;
  return (
    <MvTapSurface
      className={`${styles.order} ${styles[status]}`}
      onTap={
        orderNo
          ? () =>
              void screen.navigator.pushPage(() => (
                <MineAnchorWithdrawDetailPage orderNo={orderNo} onRead={onRead} />
              ))
          : undefined
      }
    >
      <div className={styles.line}>
        <span className={styles.target}>
          {pick('提现至', 'Withdraw to')} {withdrawTargetOf(order)}
        </span>
        <strong className={styles.amount}>
          {withdrawAmount !== null && `-${AmountFormatter.payAmountYuan(withdrawAmount)}`}
        </strong>
      </div>
      <div className={styles.line}>
        <span className={styles.time}>{formatDetailTime(order.createTime)}</span>
        <span className={styles.status}>{withdrawStatusWords[status]()}</span>
      </div>
    </MvTapSurface>
  );
}
