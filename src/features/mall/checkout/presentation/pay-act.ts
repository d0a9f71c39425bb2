import { pick } from '@/core/l10n/pick';
import { currentPrice } from '../domain/checkout-state';
import type { CheckoutScreen } from './use-checkout';

/** The button that buys. The price on it is the one that is charged, or there is none. */
export function payAct({ state, isBusy, buy }: CheckoutScreen) {
  const { stage, failure } = state;
  const price = currentPrice(state);
  const isPricing = stage === 'choosing' && !price && !failure;
  const amount = price?.actualTotal.toFixed(2);
  const words = price
    ? pick(`立即支付 ¥${amount}`, `Pay now ¥${amount}`)
    : pick('重新计算', 'Calculate again');
  return {
    label: stage === 'unclear' ? pick('重新提交', 'Try again') : words,
    loading: isBusy || isPricing,
    onPressed: buy,
  };
}
