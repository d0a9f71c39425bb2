import { pick } from '@/core/l10n/pick';
import { currentPrice, isPricing } from '../domain/checkout-state';
import type { CheckoutScreen } from './use-checkout';

/**
 * The button that buys. The price on it is the one that is charged, or there is none. `freight` is named where nothing
 * else on the screen adds it up.
 */
export function payAct({ state, isBusy, buy }: CheckoutScreen, freight = 0) {
  const price = currentPrice(state);
  const amount = price?.actualTotal.toFixed(2);
  const plain = String(Number(freight.toFixed(2)));
  const isOnItsWay = isPricing(state);
  const words = !price
    ? isOnItsWay
      ? pick('立即支付', 'Pay now')
      : pick('重新计算', 'Calculate again')
    : freight > 0.009
      ? pick(`含运费${plain}元, 立即支付 ¥${amount}`, `Incl. ${plain} shipping, pay now ¥${amount}`)
      : pick(`立即支付 ¥${amount}`, `Pay now ¥${amount}`);
  return {
    label: state.stage === 'unclear' ? pick('重新提交', 'Try again') : words,
    loading: isBusy || isOnItsWay,
    onPressed: buy,
  };
}
