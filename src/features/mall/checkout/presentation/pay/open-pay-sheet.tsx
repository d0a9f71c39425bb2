import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import type { MallPayMethod } from '@/shared/payment/mall-pay-method';
import type { UnifiedPaymentStatus } from '@/shared/payment/unified-payment';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { openCheckout, type PlacedOrders } from '../../../shop/domain/open-checkout';
import { MallMoneyRow } from '../../../shop/presentation/mall-price-rows';
import { checkoutProvider } from '../../data/checkout';
import { payMethodsProvider } from '../../data/pay-methods';
import styles from './open-pay-sheet.module.css';
import { payWith } from './pay-with';
import { PaymentCard } from './payment-card';

type Pay = (
  method: MallPayMethod,
  over: ScreenContext,
  hear?: (status: UnifiedPaymentStatus) => void,
) => Promise<void>;

/**
 * Has the user pay for orders that there are. Ends when they have paid or have had enough, and when there is nothing to pay
 * any more, which `settled` tells. `lookAgain` finds out after a payment that wasn't made.
 */
export async function openPaySheet(
  screen: ScreenContext,
  orders: PlacedOrders,
  settled: AbortSignal,
  lookAgain: () => void,
): Promise<'paid' | 'unpaid'> {
  const { container } = screen;
  const id = openCheckout(container, { orders });
  const provider = checkoutProvider(id);
  // The password has a sheet of its own, and this one is gone then.
  const letGo = container.listen(provider, () => {});
  const expire = () => container.handle(provider).expire();
  settled.addEventListener('abort', expire);
  let payment = Promise.resolve();
  const pay: Pay = async (method, over, hear) => {
    payment = container.handle(provider).pay(method, payWith(over, hear));
    await payment;
    // Another phone may have paid or cancelled them while the payment app was open.
    if (settled.aborted) expire();
    else if (container.read(provider).stage === 'unpaid') lookAgain();
  };
  try {
    while (screen.isShown) {
      const method = await openSheet<'balance'>(screen, {
        children: <PaySheet checkoutId={id} pay={pay} />,
      });
      if (method !== 'balance' || !screen.isShown) break;
      let status: UnifiedPaymentStatus | null = null;
      await pay(method, screen, (heard) => {
        status = heard;
      });
      // Who leaves the password may want to pay in another way, unless they have gone to choose one.
      if (status === 'unavailable' || container.read(provider).stage !== 'unpaid') break;
    }
    // Who has closed the sheet before the payment app answered may have paid.
    await payment;
    return container.read(provider).stage === 'paid' ? 'paid' : 'unpaid';
  } finally {
    settled.removeEventListener('abort', expire);
    letGo();
  }
}

function PaySheet({ checkoutId, pay }: { checkoutId: string; pay: Pay }) {
  const screen = useScreen();
  const provider = checkoutProvider(checkoutId);
  const checkout = useHandle(provider);
  const orders = useWatch(provider, (state) => state.orders);
  const { chosen } = useWatch(payMethodsProvider);
  const [isPaying, payNow] = useOneAtATime(async () => {
    if (!chosen) return;
    if (chosen === 'balance') return screen.close(chosen);
    await pay(chosen, screen);
    if (checkout.state.stage === 'expired') MvToast.show(screen, pick('订单已过期', 'Order expired'));
    if (checkout.state.stage !== 'unpaid') screen.close();
  });
  useListen(provider, ({ stage }) => {
    if (stage === 'expired' && !isPaying) screen.close();
  });
  if (!orders) return null;
  const { amount, freight } = orders;
  return (
    <MvBottomSheet title={pick('支付订单', 'Pay for your order')} showClose showDivider={false}>
      <div className={styles.sheet} inert={isPaying}>
        <div className={styles.amount}>
          <MvPrice price={amount} style={AMOUNT} />
        </div>
        <div className={styles.sums}>
          <MallMoneyRow label={pick('实付款', 'Amount due')} amount={amount} />
          {freight !== undefined && <MallMoneyRow label={pick('运费', 'Shipping')} amount={freight} />}
        </div>
        <PaymentCard />
      </div>
      <MainActBar
        label={pick('立即支付', 'Pay now')}
        disabled={!chosen}
        loading={isPaying}
        onPressed={() => void payNow()}
      />
    </MvBottomSheet>
  );
}

const AMOUNT = { fontSize: 32, color: 'inherit' };
