import { useRef } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import type { Destination } from '@/router/typed-route';
import { useScreen } from '@/router/use-screen';
import { MallOrderDetailRoute, MallOrdersRoute } from '@/shared/routes/mall-routes';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { type Checkout, checkoutProvider } from '../data/checkout';
import { payMethodsProvider } from '../data/pay-methods';
import { type CheckoutState, currentPrice, dealMoved, orderedBefore } from '../domain/checkout-state';
import { pendingOrderOf } from '../domain/order-lines';
import { payWith } from './pay/pay-with';

export interface CheckoutScreen {
  readonly checkout: Checkout;
  readonly state: CheckoutState;
  readonly isBusy: boolean;
  /** Orders what is shown and pays for it. */
  readonly buy: () => void;
}

/**
 * A checkout on its page or sheet: says what goes wrong, and `leave`s when there is an order. `unpaid` is where that can be
 * paid later; null when it is paid. `showsNoPrice`: while there is no price at all, the screen itself says why.
 */
export function useCheckout(
  checkoutId: string,
  leave: (unpaid: Destination | null) => void,
  { showsNoPrice = false } = {},
): CheckoutScreen {
  const screen = useScreen();
  const provider = checkoutProvider(checkoutId);
  const checkout = useHandle(provider);
  const state = useWatch(provider);
  const told = useRef<unknown>(null);
  useListen(provider, (next) => {
    if (!next.failure || next.failure === told.current || (showsNoPrice && !next.price)) return;
    told.current = next.failure;
    tell(screen, next);
  });

  const [isBusy, buy] = useOneAtATime(async () => {
    const { stage, question } = checkout.state;
    if (stage === 'choosing' && !question.address)
      return MvToast.show(screen, pick('请您设置收货地址', 'Please set a shipping address'));
    if (stage === 'choosing' && !currentPrice(checkout.state)) return checkout.reload();
    told.current = null;
    await checkout.order();
    if (!screen.isShown || !checkout.state.orders) return;
    // The one that is shown now: it can be changed while the order is on its way.
    const { chosen } = screen.container.read(payMethodsProvider);
    // Where no way to pay is open, any of them says so.
    await checkout.pay(chosen ?? 'wechat', payWith(screen));
    if (!screen.isShown) return;
    if (checkout.state.stage === 'expired') MvToast.show(screen, pick('订单已过期', 'Order expired'));
    leave(checkout.state.stage === 'paid' ? null : unpaidOrderOf(checkout.state));
  });
  return { checkout, state, isBusy, buy: () => void buy() };
}

/** Several orders stand in the list of orders, each to be paid by itself. */
function unpaidOrderOf({ orders, price }: CheckoutState): Destination {
  if (!orders || orders.numbers.includes(',')) return { location: MallOrdersRoute.at() };
  const summary = price ? pendingOrderOf(price.confirmation, orders) : undefined;
  return MallOrderDetailRoute.to({ orderId: orders.numbers }, summary);
}

function tell(screen: ScreenContext, { stage, failure }: CheckoutState): void {
  if (failure === orderedBefore)
    return void MvModal.showConfirm(
      screen,
      pick('订单重复提交，请返回上一页', 'Duplicate order. Please go back.'),
      { title: pick('提示', 'Notice'), preset: 'singleAction' },
    );
  const words =
    stage === 'unclear'
      ? pick('还不知道订单是否提交成功，请重试', 'Your order may not have arrived. Please try again')
      : failure === dealMoved
        ? pick('价格或地址有变化，请确认后再提交', 'The price or address has changed. Please check it first')
        : (userWordsOf(failure) ??
          pick('结算信息加载失败，请稍后重试', 'Failed to load checkout, please try again later'));
  MvToast.show(screen, words);
}
