import { type MallOrderDetail, type MallOrderSummary, toOrderListSummary } from '../../shop/domain/order';

const SENT = 3;

/**
 * What a list shows of an order after it has been read alone. A list's record knows what a single order doesn't say: what
 * of it has been sent and reviewed, and until when it can be paid.
 */
export function mergeOrder(known: MallOrderSummary, order: MallOrderDetail): MallOrderSummary {
  const { productNums, comboCount, endTime, deliveryCount, orderItemDtos: lines } = known;
  const read = toOrderListSummary(order);
  return {
    ...read,
    productNums,
    comboCount,
    endTime,
    deliveryCount: order.status >= SENT ? productNums : deliveryCount,
    orderItemDtos: read.orderItemDtos.map((line, at) => ({ ...line, commSts: lines[at]?.commSts ?? 0 })),
  };
}

export const reviewed = (order: MallOrderSummary): MallOrderSummary => ({
  ...order,
  orderItemDtos: order.orderItemDtos.map((line) => ({ ...line, commSts: 1 })),
});
