/** Where an order stands, in words, and what its buyer can do with it. */
import { pick } from '@/core/l10n/pick';
import type { MallOrderSummary } from '../../shop/domain/order';

/**
 * Functions rather than strings, so that pick runs at each call and not once when the module
 * loads. Status 4 has no entry: orderStatusText then falls back to the general word, the card to
 * an empty string.
 */
const primary: Readonly<Record<number, () => string>> = {
  1: () => pick('待付款', 'Pending Payment'),
  2: () => pick('待发货', 'Pending Shipment'),
  3: () => pick('待收货', 'Pending Receipt'),
  5: () => pick('待评价', 'Pending Review'),
  6: () => pick('已取消', 'Cancelled'),
};

/** The bare status, on the page that shows all orders. */
export const orderStatusText = (status: number) => primary[status]?.() ?? pick('订单', 'Order');

/**
 * The length check matters to the callers that go on to use every, which is true of an empty list:
 * without it a completed order with no items would count as reviewed.
 */
const isCompletedOrder = ({ status, orderItemDtos }: MallOrderSummary) =>
  status === 5 && orderItemDtos.length > 0;

export const isReviewedOrder = (order: MallOrderSummary) =>
  isCompletedOrder(order) && order.orderItemDtos.every(({ commSts }) => commSts !== 0);

/**
 * An order with one item at commSts 1 and another at 0 is neither reviewed nor open to review. At
 * least one item must have a returnMoneySts other than 5.
 */
const canReviewOrder = (order: MallOrderSummary) =>
  isCompletedOrder(order) &&
  order.shopId.trim() !== '' &&
  order.refundStatus !== 1 &&
  order.orderType !== 3 &&
  order.orderItemDtos.every(({ commSts }) => commSts === 0) &&
  order.orderItemDtos.some(({ returnMoneySts }) => returnMoneySts !== 5);

/** 待发货(部分发货) */
export function orderCardStatusText(order: MallOrderSummary): string {
  // Status 4 gives an empty first part, so a card can read just "(Refund in Progress)".
  const first = isReviewedOrder(order) ? pick('已评价', 'Reviewed') : (primary[order.status]?.() ?? '');
  const second = secondaryStatus(order);
  return second ? `${first}(${second})` : first;
}

function secondaryStatus({
  status,
  refundStatus,
  returnMoneySts,
  deliveryCount,
  productNums,
}: MallOrderSummary): string {
  // With 3 products, a deliveryCount of 1 is partly sent. At status 2 a count of 3 makes both this
  // and isClear false, and then a returnMoneySts of -1 adds no closing note.
  const isPartlySent = status <= 2 && deliveryCount >= 1 && deliveryCount < productNums;
  const isClear = status >= 3 || (status === 2 && deliveryCount === 0);
  const partlySent = pick('部分发货', 'Partially Shipped');
  const refunding = pick('退款中', 'Refund in Progress');
  const closed = pick('退款关闭', 'Refund closed');
  const and = (text: string) => (isPartlySent ? `${text}, ${partlySent}` : text);

  // The order of these tests decides which note wins: refunds under way come first, then finished
  // ones, closed ones, and last the bare shipment. A returnMoneySts of -1 still counts as under
  // way while refundStatus is 1.
  if ((returnMoneySts >= 1 && returnMoneySts <= 4) || (refundStatus === 1 && returnMoneySts === -1))
    return and(refunding);
  // Takes every refundStatus but 3, so the next block deals with partial refunds alone.
  if (returnMoneySts === 5 && refundStatus !== 3) return pick('退款完成', 'Refund Complete');
  if (returnMoneySts === 5) {
    if (isPartlySent) return and(pick('部分退款', 'Partial Refund'));
    if (isClear) return pick('部分退款完成', 'Partial Refund Complete');
  }
  if (returnMoneySts === -1 && refundStatus !== 1 && (isPartlySent || isClear)) return and(closed);
  // By now returnMoneySts is neither -1 nor 1 to 5, so refundStatus decides by itself, and the
  // shipment note is not appended.
  if (refundStatus === 1) return refunding;
  return isPartlySent && refundStatus !== -1 ? partlySent : '';
}

export type OrderAct =
  'cancel' | 'pay' | 'refund' | 'buyAgain' | 'track' | 'confirmReceipt' | 'delete' | 'review';

/** From left to right. */
export function orderActs(order: MallOrderSummary): readonly OrderAct[] {
  switch (order.status) {
    case 1:
      return ['cancel', 'pay'];
    case 2:
      return ['refund', 'buyAgain'];
    case 3:
    case 4:
      return ['refund', 'track', 'confirmReceipt'];
    case 5:
      // Review goes last, which puts it at the right end of the row.
      return ['delete', 'buyAgain', ...(canReviewOrder(order) ? (['review'] as const) : [])];
    case 6:
      return ['delete'];
    default:
      return [];
  }
}

export type MoreAct = 'addCart' | 'viewLogistics' | 'viewReview' | 'invoiceDetail';

export const moreActs = (order: MallOrderSummary): readonly MoreAct[] =>
  order.status === 1
    ? ['addCart']
    : isCompletedOrder(order)
      ? ['viewLogistics', 'viewReview', 'invoiceDetail']
      : [];
