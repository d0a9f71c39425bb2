/*
 * Loads one withdrawal by its order number and shows its sums and its progress. A single provider
 * serves the view, the pull to refresh and the refresh on a notification, so all of them update
 * the same order. Each order read is also reported to whoever opened the page. Status decides the
 * badge and whether deductions appear; the steps are built from the order by the domain code.
 */
import { useEffect } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useWhenNotified } from '@/shared/notifications/use-when-notified';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { withdrawDetailProvider } from '../../data/withdraw-orders';
import { type MineWithdrawOrder, withdrawStatusOf, withdrawStatusWords } from '../../domain/withdraw-order';
import { buildTimelineSteps, type WithdrawStep } from '../../domain/withdraw-timeline';
import styles from './mine-anchor-withdraw-detail-page.module.css';

/**
 * A sum that the order doesn't have yet is written as 0.
 */
const yuan = (amount: number | null) => AmountFormatter.payAmountYuan(amount ?? 0);

export interface MineAnchorWithdrawDetailPageProps {
  readonly orderNo: string;
  /**
   * Called after the first load and again whenever a refresh brings another order object. It's a
   * dependency of the effect, so a function made anew at each render would be called each time
   * too.
   */
  readonly onRead: (order: MineWithdrawOrder) => void;
}

/** How far one withdrawal has come. */
export function MineAnchorWithdrawDetailPage({ orderNo, onRead }: MineAnchorWithdrawDetailPageProps) {
  const container = useContainer();
  const detail = withdrawDetailProvider(orderNo);
  // Picks the data alone, since loading and failure are left to LoadedView.
  const known = useWatch(detail, ({ data }) => data);
  // Reporting waits for the effect because the receiver may set state of its own, which mustn't
  // happen while this page renders.
  useEffect(() => {
    if (known) onRead(known);
  }, [known, onRead]);
  // Hands back the refresh's result so that the pull host can follow it; the notification below
  // has no use for it and drops it.
  const refresh = () => container.refresh(detail);
  useWhenNotified(() => void refresh());
  return (
    <MvAppScaffold
      title={pick('提现详情', 'Withdrawal details')}
      backgroundMode="twoColors"
      body={
        <LoadedView
          provider={detail}
          loading={<MvLoadingIndicator />}
          failedMessage={pick('加载提现详情失败', 'Failed to load withdrawal details')}
        >
          {(order) => (
            <MvPullToRefreshHost onRefresh={refresh}>
              <MvScrollView className={styles.page}>
                <Order order={order} />
              </MvScrollView>
            </MvPullToRefreshHost>
          )}
        </LoadedView>
      }
    />
  );
}

function Order({ order }: { order: MineWithdrawOrder }) {
  // One status serves as key for both the style class and the words, so a new status needs an
  // entry in each. Tax, fee and received sum appear only for completed and processing; in any
  // other state they're left out instead of being shown as 0.
  const status = withdrawStatusOf(order);
  return (
    <>
      <div className={styles.caption}>{pick('提现金额', 'Withdrawal amount')}</div>
      <div className={styles.amount}>¥ {yuan(order.withdrawAmount)}</div>
      <div className={`${styles.badge} ${styles[status]}`}>{withdrawStatusWords[status]()}</div>
      {(status === 'completed' || status === 'processing') && (
        <dl className={styles.deductions}>
          <dt>{pick('个税扣减', 'Tax withheld')}</dt>
          <dd>¥{yuan(order.taxAmount)}</dd>
          <dt>{pick('手续费', 'Service fee')}</dt>
          <dd>¥{yuan(order.feeAmount)}</dd>
          <dt>{pick('实到金额', 'Amount received')}</dt>
          <dd className={styles.received}>¥{yuan(order.actualAmount)}</dd>
        </dl>
      )}
      <ol className={styles.steps}>
        {buildTimelineSteps(order).map((step) => (
          <Step key={step.title} {...step} />
        ))}
      </ol>
    </>
  );
}

/**
 * Draws a tick for a finished step. Any other visual gets an empty mark whose class is its name
 * followed by Step, so the stylesheet must have a class of that name. The mark is hidden from
 * screen readers, as title and description carry the meaning. Titles double as list keys and must
 * differ within one order.
 */
function Step({ title, description, time, visual }: WithdrawStep) {
  return (
    <li className={styles.step}>
      {visual === 'done' ? (
        <MvSvg icon={AppSvgIcon.trueGreen} size={20} />
      ) : (
        <span className={`${styles.mark} ${styles[`${visual}Step`]}`} aria-hidden="true" />
      )}
      <div className={styles.words}>
        <div className={styles.title}>
          <strong>{title}</strong>
          <time>{time}</time>
        </div>
        <p>{description}</p>
      </div>
    </li>
  );
}
