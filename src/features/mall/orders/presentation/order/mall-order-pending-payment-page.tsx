/*
 * Shows an order that can still be paid, with the time left for it, and lets the buyer pay or
 * cancel. The deadline comes from the watched pay info and feeds two countdowns as well as a
 * timer, which reports through `onExpired` when it runs out. Paying reads that info anew and opens
 * the pay sheet only if the page is still on top and the time isn't up. Whatever the sheet ends
 * with, the order is read again; the page is left only after a payment or a cancellation that went
 * through.
 */
import { useEffect, useRef, useState } from 'react';
import { clock } from '@/core/async/clock';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { ReceiptAddressSection } from '../../../addresses/presentation/receipt-address-section';
import { openPaySheet } from '../../../checkout/presentation/pay/open-pay-sheet';
import { GuessYouLikeSliver } from '../../../goods/presentation/guess-you-like/guess-you-like-sliver';
import { isPaymentExpired, type MallOrderDetail, payDeadlineOf } from '../../../shop/domain/order';
import cards from '../../../shop/presentation/mall-card.module.css';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';
import { mallOrderPayInfoProvider } from '../../data/mall-order-detail-provider';
import { MallOrderActionButton } from '../acts/mall-order-action-button';
import { cancelOrder } from '../acts/order-acts';
import { MallOrderPaymentPriceDetailCard } from './mall-order-payment-price-detail-card';
import styles from './order-cards.module.css';
import { OrderFrame } from './order-frame';
import { leaveOrder, OrderLines, shownAddress } from './order-parts';
import { useTimeLeft } from './use-time-left';

export interface MallOrderPendingPaymentPageProps {
  readonly orderNumber: string;
  /** It can't be paid any more, and another page takes over. */
  readonly onExpired: (deadline: number) => void;
}

/** An order that waits for its money, for as long as it waits. */
export function MallOrderPendingPaymentPage({ orderNumber, onExpired }: MallOrderPendingPaymentPageProps) {
  const screen = useScreen();
  const container = useContainer();
  const payInfo = mallOrderPayInfoProvider(orderNumber);
  // Null until the pay info is there. As a plain number it stays equal when a refresh brings the
  // same deadline, so the timer below isn't started over.
  const deadline = useWatch(payInfo, ({ data }) => (data ? payDeadlineOf(data) : null));
  const lookAgain = () => void container.read(mallOrderActionsProvider).invalidateOrder(orderNumber);

  // The timer calls whatever this ref holds at that moment. So it reaches the `onExpired` of the
  // latest render, and the effect needn't depend on a callback that may be another one each time.
  const expire = useRef((_: number) => {});
  expire.current = (deadline) => {
    MvToast.show(screen, pick('订单已过期', 'Order expired'));
    onExpired(deadline);
  };
  // With a deadline of 5000 it waits 2000 ms at 3000 and 0 ms at 6000, so a deadline already past
  // expires through the same timer. What `clock.after` returns cancels it when the deadline
  // changes or the page goes.
  useEffect(
    () =>
      deadline === null
        ? undefined
        : clock.after(Math.max(0, deadline - clock.now()), () => expire.current(deadline)),
    [deadline],
  );

  // Its time is up, or it was paid or cancelled elsewhere: another page takes over.
  const [settled] = useState(() => new AbortController());
  // One controller lasts as long as the page is mounted. Its signal goes to the pay sheet, which
  // is how the sheet learns that the page beneath it has gone.
  useEffect(() => () => settled.abort(), [settled]);

  /** It may have been paid or cancelled on another phone. */
  const pay = async (order: MallOrderDetail) => {
    // A failed read is told only while the screen is shown, but the order is looked at again in
    // either case. Throwing on keeps the rest of `pay` from running without pay info.
    const info = await container.refresh(payInfo).catch((error) => {
      const words = userWordsOf(error) ?? pick('发生错误', 'An error occurred');
      if (screen.isShown) MvToast.show(screen, words, { type: 'error' });
      lookAgain();
      throw error;
    });
    const payBefore = payDeadlineOf(info);
    // Checked after the read, since during it another overlay may have opened or the time may have
    // run out.
    if (!screen.isOnTop || isPaymentExpired(payBefore)) return;
    // The deadline is that of the info just read, not the watched one this render started with.
    const orders = { numbers: orderNumber, amount: order.actualTotal, freight: order.transfee, payBefore };
    const outcome = await openPaySheet(screen, orders, settled.signal, lookAgain);
    lookAgain();
    if (outcome === 'paid') leaveOrder(screen);
  };
  const cancel = async () => {
    // If the order wasn't cancelled, the page stays as it is.
    if (await cancelOrder(screen, orderNumber)) leaveOrder(screen);
  };

  return (
    <OrderFrame
      orderNumber={orderNumber}
      title={pick('待支付', 'Pending payment')}
      acts={(order) => (
        <>
          <MallOrderActionButton wide label={pick('取消订单', 'Cancel')} act={cancel} />
          <PayButton until={deadline} act={() => pay(order)} />
        </>
      )}
    >
      {(order) => (
        <>
          <ClosingTime until={deadline} />
          {shownAddress(order) && (
            <section className={cards.card}>
              <ReceiptAddressSection address={shownAddress(order)} />
            </section>
          )}
          <OrderLines order={order} detailed />
          <MallOrderPaymentPriceDetailCard order={order} />
          <GuessYouLikeSliver />
        </>
      )}
    </OrderFrame>
  );
}

interface Until {
  /**
   * Null while no deadline is known; the countdown then reads 00:00:00.
   */
  readonly until: number | null;
}

/**
 * Has the countdown to itself, as the pay button does, so that each second redraws these two and
 * not the whole page.
 */
function ClosingTime({ until }: Until) {
  const left = <b>{useTimeLeft(until)}</b>;
  return (
    <p className={styles.closing}>
      {pick('订单将在 ', 'Order will close in ')}
      {left}
      {pick(' 后自动关闭', ' automatically')}
    </p>
  );
}

function PayButton({ until, act }: Until & { readonly act: () => Promise<unknown> }) {
  const left = useTimeLeft(until);
  return (
    <MallOrderActionButton wide look="primary" label={`${pick('立即支付', 'Pay now')} ${left}`} act={act} />
  );
}
