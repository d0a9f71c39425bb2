import { encodeJson } from '@/core/json/json-codec';
import { type MallOrderDetail, type MallOrderSummary, totalCountOf } from '../../shop/domain/order';

/** An order as customer service gets it to see. */
export interface CustomerServiceOrderCard {
  readonly orderNumber: string;
  /** Amounts are in yuan. */
  readonly actualTotal: number;
  readonly totalCount: number;
  readonly unitPrice: number;
  readonly coverPic: string;
  readonly title: string;
}

/** Ready to be sent; what isn't known is left out. */
export const toPayloadJson = ({ unitPrice, coverPic, title, ...order }: CustomerServiceOrderCard): string =>
  encodeJson({
    ...order,
    ...(unitPrice > 0 && { unitPrice }),
    ...(coverPic && { coverPic }),
    ...(title && { title }),
  });

export function orderCardPayload(order: MallOrderDetail | MallOrderSummary): string {
  const [first] = order.orderItemDtos;
  return toPayloadJson({
    orderNumber: order.orderNumber,
    actualTotal: order.actualTotal,
    totalCount: totalCountOf(order),
    unitPrice: first?.price ?? 0,
    coverPic: first?.pic ?? '',
    title: first?.prodName ?? '',
  });
}
