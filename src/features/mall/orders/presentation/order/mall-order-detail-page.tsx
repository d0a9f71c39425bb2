/*
 * Puts together the page of a single order from its number. `OrderFrame` is given functions that
 * draw from an order: one for the actions, one for the content with its status, address, lines,
 * prices and details. The page keeps no state of its own, and its cards take what they show from
 * the order they are handed. Whether a refund of the whole order is offered is decided by
 * `canApplyWholeOrderRefund`.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvCopyableLabel } from '@/uikit/common/label/mv-copyable-label';
import { ReceiptAddressSection } from '../../../addresses/presentation/receipt-address-section';
import type { MallOrderDetail } from '../../../shop/domain/order';
import cards from '../../../shop/presentation/mall-card.module.css';
import {
  MallDiscountMoneyRow,
  MallMoneyRow,
  MallTextInfoRow,
} from '../../../shop/presentation/mall-price-rows';
import { orderStatusText } from '../../domain/order-state';
import { canApplyWholeOrderRefund } from '../../domain/refund-entry';
import { MallOrderRemarkDisplayRow } from './mall-order-remark-display-row';
import {
  MallOrderShippingRefundTip,
  shouldShowMallOrderShippingRefundTip,
} from './mall-order-shipping-refund-tip';
import styles from './order-cards.module.css';
import { OrderFrame } from './order-frame';
import { OrderLines, shownAddress, WholeOrderRefund } from './order-parts';

/** An order in whatever state: where a link leads, and what is left of an order that was cancelled. */
export function MallOrderDetailPage({ orderNumber }: { orderNumber: string }) {
  // Lines are marked refundable one by one only from two lines up. With a single line, a refund of
  // that line and of the whole order would be the same thing. The address section is left out when
  // `shownAddress` gives nothing.
  return (
    <OrderFrame
      canRefresh
      orderNumber={orderNumber}
      title={pick('订单详情', 'Order detail')}
      acts={(order) =>
        canApplyWholeOrderRefund(order) && <WholeOrderRefund order={order} look="highlighted" />
      }
    >
      {(order) => (
        <>
          <section className={`${cards.card} ${styles.row}`}>
            <MvSvg icon={AppSvgIcon.mineAnchorCenterBill} size={28} color="#ff2741" />
            <div className={styles.column}>
              <strong className={cards.title}>{orderStatusText(order.status)}</strong>
              <MvCopyableLabel label={pick('订单编号', 'Order Number')} value={order.orderNumber} />
            </div>
          </section>
          {shownAddress(order) && (
            <section className={cards.card}>
              <ReceiptAddressSection address={shownAddress(order)} />
            </section>
          )}
          <OrderLines order={order} refundable={order.orderItemDtos.length > 1} />
          <PriceCard order={order} />
          <InfoCard order={order} />
        </>
      )}
    </OrderFrame>
  );
}

/**
 * The amounts are shown as the order gives them and are not added up here. Shipping keeps its row
 * even at 0, while the reduction needs an amount to appear.
 */
function PriceCard({ order }: { order: MallOrderDetail }) {
  // The sign is dropped, so -8 and 8 both show as a reduction of 8. The small threshold below
  // hides 0 and the remains of rounding: 0.00005 gets no row, 0.01 does.
  const reduction = Math.abs(order.freeTransfee);
  return (
    <section className={cards.card}>
      <MallMoneyRow label={pick('商品总额', 'Subtotal')} amount={order.total} />
      <MallMoneyRow
        label={pick('运费', 'Shipping')}
        amount={order.transfee}
        trailing={shouldShowMallOrderShippingRefundTip(order) && <MallOrderShippingRefundTip />}
      />
      {reduction > 0.0001 && (
        <MallDiscountMoneyRow label={pick('运费减免', 'Shipping Discount')} amount={reduction} />
      )}
      <MallMoneyRow label={pick('实付款', 'Actual Payment')} amount={order.actualTotal} strong />
    </section>
  );
}

/**
 * A time that is not set has no row, so an order without `payTime` shows no payment time. The
 * remark is handed on as it is, and its row deals with an empty one.
 */
function InfoCard({ order }: { order: MallOrderDetail }) {
  return (
    <section className={cards.card}>
      <MallTextInfoRow label={pick('订单编号', 'Order Number')} value={order.orderNumber} />
      {order.createTime && (
        <MallTextInfoRow label={pick('下单时间', 'Order Time')} value={order.createTime} />
      )}
      {order.payTime && <MallTextInfoRow label={pick('付款时间', 'Payment Time')} value={order.payTime} />}
      <MallOrderRemarkDisplayRow remark={order.remarks} />
    </section>
  );
}
