/*
 * Decides whether an order needs the hint about its freight, and draws the small button that tells
 * it in a toast. With status 2 and a freight of 8, one line with a refund number and a
 * `returnMoneySts` other than 5 is enough; once all such lines are at 5, the hint goes.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallOrderDetail } from '../../../shop/domain/order';
import styles from './order-cards.module.css';

const PAID = 2;
const PAID_BACK = 5;

/** The freight of what isn't sent comes back when its refund is through. */
export const shouldShowMallOrderShippingRefundTip = ({ status, transfee, orderItemDtos }: MallOrderDetail) =>
  status === PAID &&
  transfee > 0 &&
  orderItemDtos.some(({ refundSn, returnMoneySts }) => refundSn !== '' && returnMoneySts !== PAID_BACK);

/** Says beside the freight when it comes back. */
export function MallOrderShippingRefundTip() {
  const screen = useScreen();
  const words = pick(
    '未发货操作售后，运费将在售后结束后退还',
    'For unshipped after-sales requests, shipping will be refunded after after-sales processing ends.',
  );
  const say = () =>
    MvToast.show(screen, words, { dedupeKey: 'mall-order-refund-shipping-tip', replace: true });
  // The bare "i" means nothing when read aloud, so the label carries the full words.
  return (
    <MvTapSurface className={styles.tip} role="button" aria-label={words} onTap={say}>
      <span>i</span>
    </MvTapSurface>
  );
}
