/*
 * Shows what a refund is asked for as one goods card: the chosen item, or the order's first line
 * on behalf of the whole order.
 */
import { pick } from '@/core/l10n/pick';
import { MallOrderPaymentCommodityCard } from '../../../orders/presentation/order/mall-order-payment-commodity-card';
import { resolveDisplayShopName } from '../../../shop/domain/order';
import { type MallRefundApplyRouteExtra, refundGoodsNum } from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';

/** What the money is asked back for. */
export function RefundGoods({ extra }: { extra: MallRefundApplyRouteExtra }) {
  const line = extra.item ?? extra.orderDetail.orderItemDtos[0];
  // An order without lines has no goods to show, so the shop's name stands in.
  if (!line) return <section className={cards.card}>{resolveDisplayShopName(extra.orderDetail)}</section>;
  // Only a whole order of more than one line gets the total as its quantity; otherwise the card
  // keeps its own.
  const isOfSeveral = !extra.item && extra.orderDetail.orderItemDtos.length > 1;
  const count = refundGoodsNum(extra);
  return (
    <MallOrderPaymentCommodityCard
      line={line}
      {...(isOfSeveral && { quantity: pick(`整单共${count}件`, `Whole order, ${count} items`) })}
    />
  );
}
