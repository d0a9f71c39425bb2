/*
 * Draws the account of an order: its number, what was paid, the goods, shipping and reduction,
 * then the times, the invoice and the remark. The sums come straight from the order; just the
 * number of pieces is counted, by `totalCountOf`. Shipping, reduction and times appear only where
 * the order has something to say, so the card grows as the order moves on. An order with a payment
 * time also gets a way to customer service, which takes the order along.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvCopyableLabel } from '@/uikit/common/label/mv-copyable-label';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { effectiveInvoiceHeaderName, type MallOrderDetail, totalCountOf } from '../../../shop/domain/order';
import cards from '../../../shop/presentation/mall-card.module.css';
import {
  MallDiscountMoneyRow,
  MallMoneyRow,
  MallTextInfoRow,
} from '../../../shop/presentation/mall-price-rows';
import { orderCardPayload } from '../../domain/order-card-payload';
import { MallOrderRemarkDisplayRow } from './mall-order-remark-display-row';
import {
  MallOrderShippingRefundTip,
  shouldShowMallOrderShippingRefundTip,
} from './mall-order-shipping-refund-tip';
import styles from './order-cards.module.css';

/** What an order cost, when it came along, and whom to ask. */
export function MallOrderPaymentPriceDetailCard({ order }: { order: MallOrderDetail }) {
  const screen = useScreen();
  // Used for the words beneath the subtotal, where English needs two forms: 1 gives '1 item' and 3
  // gives '3 items'.
  const count = totalCountOf(order);
  // Listed in the order in which they are shown. A time that is not set drops its row, so an order
  // that is paid but not sent has the first two. The labels also serve as React keys and must
  // differ from each other. `as const` keeps the entries as pairs of label and time.
  const times = [
    [pick('下单时间', 'Order Time'), order.createTime],
    [pick('付款时间', 'Payment Time'), order.payTime],
    [pick('发货时间', 'Shipping Time'), order.dvyTime],
    [pick('成交时间', 'Completed Time'), order.finallyTime],
  ] as const;
  // Shipping and reduction need an amount above 0 to get a row. The invoice row is always there,
  // and takes another style when the order has no invoice id.
  return (
    <section className={cards.card}>
      <h2 className={cards.title}>{pick('订单明细', 'Order Details')}</h2>
      <MvDivider thickness={1} />
      <MallTextInfoRow
        label={pick('订单编号', 'Order Number')}
        value={<MvCopyableLabel value={order.orderNumber} textAlign="end" />}
      />
      <MallMoneyRow label={pick('实付款', 'Amount due')} amount={order.actualTotal} strong />
      <MallMoneyRow
        label={pick('商品总额', 'Subtotal')}
        subtitle={pick(`共 ${count} 件`, count === 1 ? '1 item' : `${count} items`)}
        amount={order.total}
      />
      {order.transfee > 0 && (
        <MallMoneyRow
          label={pick('运费', 'Shipping')}
          amount={order.transfee}
          trailing={shouldShowMallOrderShippingRefundTip(order) && <MallOrderShippingRefundTip />}
        />
      )}
      {order.freeTransfee > 0 && (
        <MallDiscountMoneyRow
          label={pick('店铺运费减免', 'Shop shipping discount')}
          amount={order.freeTransfee}
        />
      )}
      {times.map(([label, time]) => time && <MallTextInfoRow key={label} label={label} value={time} />)}
      <MallTextInfoRow
        label={pick('发票', 'Invoice')}
        value={<span className={order.orderInvoiceId ? '' : styles.none}>{invoiceText(order)}</span>}
      />
      <MallOrderRemarkDisplayRow remark={order.remarks} />
      {order.payTime && (
        <>
          <MvDivider thickness={1} />
          <MvTapSurface
            className={styles.service}
            role="button"
            onTap={() =>
              void AppRouteFacade.pushMallCustomerService(screen, { order: orderCardPayload(order) })
            }
          >
            <MvSvg icon={AppSvgIcon.orderCustomerService} size={18} />
            {pick('联系客服', 'Contact Service')}
          </MvTapSurface>
        </>
      )}
    </section>
  );
}

/**
 * There are three outcomes: no invoice id means that no invoice was asked for, an id with a name
 * gives the name in brackets, and an id without one gives the general words. The name 'Individual'
 * makes 'E-invoice(product details-Individual)'.
 */
function invoiceText(order: MallOrderDetail): string {
  if (!order.orderInvoiceId) return pick('本次不开具发票', 'No invoice for this order');
  // The words for a person and a company are passed in, so the domain function needs no knowledge
  // of the language.
  const name = effectiveInvoiceHeaderName(order, {
    person: pick('个人', 'Individual'),
    company: pick('单位', 'Company'),
  });
  // An empty name must not reach the first text, which would then end in a bare dash.
  return name
    ? pick(`电子(商品明细-${name})`, `E-invoice(product details-${name})`)
    : pick('普通电子发票', 'Electronic invoice');
}
