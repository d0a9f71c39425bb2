/*
 * Shows one refund and lets the buyer act on it. RefundFrame gets the refund's number from the
 * route and hands the refund to the title, the body and the bar at the bottom. The body picks its
 * parts by status and by whether goods go back: the address to send to, the parcel, the arrival of
 * the money. The bar offers withdrawing, shipping and changing the amount, each under its own
 * conditions, and sends the first and the last through one shared runner so that they can't
 * overlap.
 */
import type { ReactNode } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MallRefundReturnLogisticsRoute, MallRefundShippingDetailRoute } from '@/shared/routes/mall-routes';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { GuessYouLikeSliver } from '../../../goods/presentation/guess-you-like/guess-you-like-sliver';
import { MallOrderActionButton } from '../../../orders/presentation/acts/mall-order-action-button';
import { MallOrderPaymentCommodityCard } from '../../../orders/presentation/order/mall-order-payment-commodity-card';
import { MallOrderDetailBottomBar } from '../../../orders/presentation/order/order-frame';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';
import { type MallRefundActions, mallRefundActionsProvider } from '../../data/mall-refund-actions';
import { canShip, isReturn, refundLineText, refundPageStatus, shipLabel } from '../../domain/refund-texts';
import { RefundFrame } from '../refund-frame';
import styles from './refund-cards.module.css';
import { RefundInfoCard } from './refund-info-card';
import { showRefundProgressSheet } from './refund-progress-sheet';
import { DetailRow, JumpCard } from './refund-rows';

/**
 * The same status that refundPageStatus words as a completed refund.
 */
const PAID_BACK = 5;

/** One refund: how far it is, what was asked for, and what the buyer can still do. */
export function MallRefundDetailPage({ params: { refundId } }: PageProps<{ refundId: string }>) {
  return (
    <RefundFrame
      refundSn={refundId}
      title={(refund) =>
        refund && isReturn(refund) ? pick('退货详情', 'Return Detail') : pick('退款详情', 'Refund detail')
      }
      bottomBar={(refund) => <Acts refund={refund} />}
    >
      {(refund) => <Refund refund={refund} />}
    </RefundFrame>
  );
}

/**
 * Draws the refund as it stands and changes nothing. A goods line shows the first positive amount
 * out of its own price and the order's amount, or else the refund amount, so a line without a
 * price doesn't read as free.
 */
function Refund({ refund }: { refund: MallRefundSummary }) {
  const screen = useScreen();
  const { title, words } = refundPageStatus(refund);
  const isPaidBack = refund.returnMoneySts === PAID_BACK;
  // Once the money is back, the moment of the refund matters more than the last change. An empty
  // time is not drawn.
  const time = isPaidBack ? refund.refundTime : refund.updateTime;
  // The address is shown only while the buyer still has to send the goods, at status 2. In any
  // other case this is a falsy value, and the section is left out.
  const address = isReturn(refund) && refund.returnMoneySts === 2 && refund.returnAddress;
  // One of the three is enough, so the way to the shipping details can be there before a parcel
  // has been entered.
  const hasParcel = isReturn(refund) && (refund.delivery || refund.buyerContact || refund.returnAddress);
  return (
    <MvScrollView>
      <header className={styles.hero}>
        <h2>{title}</h2>
        <p>{words}</p>
        {time && <time>{time}</time>}
      </header>
      <JumpCard
        title={pick('售后进度', 'After-sales progress')}
        onTap={() => void showRefundProgressSheet(screen, refund)}
      />
      {isPaidBack && <Arrival refund={refund} />}
      {address && (
        <section className={cards.card}>
          <h2 className={cards.title}>{pick('收件信息', 'Receiver info')}</h2>
          <DetailRow label={pick('收货人', 'Recipient')}>{address.name}</DetailRow>
          {address.mobile && <DetailRow label={pick('手机号', 'Phone')}>{address.mobile}</DetailRow>}
          <DetailRow label={pick('详细地址', 'Address line')}>{address.addr}</DetailRow>
        </section>
      )}
      {hasParcel && (
        <JumpCard
          title={pick('寄件详情', 'Shipping Detail')}
          onTap={() => void screen.push(MallRefundShippingDetailRoute.to({}, refund))}
        />
      )}
      {refund.items.map((line, at) => (
        <MallOrderPaymentCommodityCard
          // biome-ignore lint/suspicious/noArrayIndexKey: A refund's lines stay as they are.
          key={at}
          line={{
            ...line,
            properties: line.specText,
            deliveryAmount: null,
            price: [line.price, refund.orderAmount].find((price) => price > 0) ?? refund.refundAmount,
          }}
          quantity={refundLineText(line)}
        />
      ))}
      <RefundInfoCard refund={refund} />
      <GuessYouLikeSliver />
    </MvScrollView>
  );
}

/**
 * Drawn only for a refund that is paid back. Without an account from the service, a general phrase
 * names where the money went.
 */
function Arrival({ refund }: { refund: MallRefundSummary }) {
  return (
    <section className={`${cards.card} ${styles.arrival}`}>
      <div>
        {pick('退回原支付方式', 'Refund to original payment method')}
        <b>{refund.refundAccount || pick('原支付账户', 'Original payment account')}</b>
        <MvPrice price={refund.refundAmount} style={AMOUNT} />
      </div>
      {refund.refundTime && <time>{refund.refundTime}</time>}
      <small>
        {pick(
          '退款金额将按原路径退回，请留意账单变动',
          'The refund will be returned through the original payment method. Please check your statement.',
        )}
      </small>
    </section>
  );
}

/** While one of them runs, the others wait. */
function Acts({ refund }: { refund: MallRefundSummary }): ReactNode {
  const screen = useScreen();
  const container = useContainer();
  const { returnMoneySts: status, isCancel } = refund;
  const withReturn = isReturn(refund);
  // One runner for withdrawing and changing the amount, so isBusy disables every button during
  // either. It covers the request alone, not the dialogs before it.
  const [isBusy, run] = useOneAtATime(
    async (act: (actions: MallRefundActions) => Promise<void>, done: string) => {
      // When the act rejects, the next line isn't reached, so success is told only after the
      // service has accepted it.
      await act(container.read(mallRefundActionsProvider));
      if (screen.isShown) MvToast.show(screen, done, { type: 'success' });
    },
  );

  // Asks first, since withdrawing closes the request. The screen is checked again after the dialog
  // because the buyer may have left while it was open.
  const withdraw = async () => {
    const isMeant = await MvModal.showConfirm(
      screen,
      pick(
        '撤销后本次售后申请将关闭，确认撤销吗？',
        'This request will be closed after withdrawal. Continue?',
      ),
      {
        useDialogVariant: true,
        dialogVariant: 'mallGradient',
        title: pick('撤销售后申请', 'Withdraw after-sales request'),
        confirmText: pick('撤销申请', 'Withdraw request'),
        cancelText: pick('取消', 'Cancel'),
      },
    );
    if (isMeant && screen.isShown)
      await run((actions) => actions.cancelApplication(refund), pick('撤销成功', 'Withdrawn'));
  };
  const changeAmount = async () => {
    // Starts from the present amount with two decimals, or empty when it is 0, and names the
    // maximum that is checked below.
    const text = await MvModal.showInput(screen, pick('修改退款金额', 'Edit refund amount'), {
      hintText: pick('请输入退款金额', 'Enter refund amount'),
      initialText: refund.refundAmount > 0 ? refund.refundAmount.toFixed(2) : '',
      inputFormatters: amountLetters,
      noteText: `${pick('最高可退 ¥', 'Maximum refund ¥')}${refund.maxRefundAmount.toFixed(2)}`,
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('提交', 'Submit'),
    });
    // Undefined means the dialog was closed without an answer. An empty text is an answer and goes
    // on to the check.
    if (text === undefined || !screen.isShown) return;
    // Whole digits with at most two decimals, anything else becomes 0 and is refused below: '12.5'
    // gives 12.5, while '12.', '.5' and '12.345' give 0.
    const amount = /^\d+(\.\d{1,2})?$/.test(text.trim()) ? Number(text) : 0;
    // The maximum itself is allowed. Nothing is sent for an amount outside the range, and the
    // buyer has to open the dialog again.
    if (amount <= 0 || amount > refund.maxRefundAmount)
      return MvToast.show(screen, pick('请输入正确的退款金额', 'Enter a valid refund amount'));
    await run((actions) => actions.updateRefundAmount(refund, amount), pick('修改成功', 'Updated'));
  };

  // At status 1 and 7 the refund must allow it through isCancel; an approved return at status 2
  // can be withdrawn without that.
  const canWithdraw = (isCancel && (status === 1 || status === 7)) || (withReturn && status === 2);
  // All four must hold: a refundType other than 1, no answer from the seller yet, no platform
  // reduction used, and a maximum above 0, without which no amount could pass the check in
  // changeAmount.
  const canChangeAmount =
    refund.refundType !== 1 && status === 1 && !refund.isUsedPlatformReduce && refund.maxRefundAmount > 0;
  // Nothing to do means no bar at all, rather than an empty one.
  if (!canWithdraw && !canChangeAmount && !canShip(refund)) return null;
  return (
    <MallOrderDetailBottomBar>
      {canWithdraw && (
        <MallOrderActionButton
          wide
          disabled={isBusy}
          label={pick('撤销申请', 'Withdraw request')}
          act={withdraw}
        />
      )}
      {canShip(refund) && (
        <MallOrderActionButton
          wide
          disabled={isBusy}
          look="highlighted"
          label={shipLabel(refund)}
          act={async () => void screen.push(MallRefundReturnLogisticsRoute.to({ refundSn: refund.refundSn }))}
        />
      )}
      {canChangeAmount && (
        <MallOrderActionButton
          wide
          disabled={isBusy}
          label={pick('修改退款金额', 'Edit refund amount')}
          act={changeAmount}
        />
      )}
    </MallOrderDetailBottomBar>
  );
}

/**
 * Keeps other characters out of the dialog's field, but not a wrong arrangement of them;
 * changeAmount tests the whole text.
 */
const amountLetters = [allowCharacters(/[0-9.]/)];
const AMOUNT = { ...mvText.bodyMedium, color: 'inherit' };
