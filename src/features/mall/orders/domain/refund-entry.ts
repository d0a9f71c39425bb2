/** Which way leads from an order to its refunds. */
import type { MallOrderDetail, MallOrderDetailLine } from '../../shop/domain/order';
import { isItemEligibleForNewRefund, type MallRefundApplyRouteExtra } from '../../shop/domain/refund';

export type MallRefundEntryAction =
  | { readonly type: 'refundDetail'; readonly refundSn: string }
  | { readonly type: 'applyRefund' | 'chooseRefundWay'; readonly routeExtra: MallRefundApplyRouteExtra }
  | null;

/** Fetched at a station, or nothing that could be sent back. */
const isVirtual = ({ orderMold }: MallOrderDetail) => orderMold === 1 || orderMold === 3;
const SENT = 3;

const refundSnIn = ({ orderItemDtos }: Pick<MallOrderDetail, 'orderItemDtos'>) =>
  orderItemDtos.map(({ refundSn }) => refundSn.trim()).find(Boolean);

/** The refund of what is asked back, once there is one. */
export const refundSnOf = ({ orderDetail, item }: MallRefundApplyRouteExtra) =>
  refundSnIn({
    orderItemDtos: orderDetail.orderItemDtos.filter(
      ({ orderItemId }) => !item || orderItemId === item.orderItemId,
    ),
  });

export const canApplyWholeOrderRefund = (order: MallOrderDetail) =>
  order.canAllRefund &&
  order.orderType !== 3 &&
  order.dvyType !== 5 &&
  !isVirtual(order) &&
  order.actualTotal > 0 &&
  !refundSnIn(order);

/** There is more than one way, which the order's own page shows. */
export const shouldOpenOrderDetailForRefundChoices = (order: MallOrderDetail) =>
  order.orderItemDtos.length > 1 &&
  (canApplyWholeOrderRefund(order) ||
    order.orderItemDtos.some(
      (line) => line.refundSn.trim() !== '' || isItemEligibleForNewRefund(order, line),
    ));

/** Who has the goods chooses whether to send them back. */
export function actionForRouteExtra(routeExtra: MallRefundApplyRouteExtra): MallRefundEntryAction {
  const { orderDetail: order } = routeExtra;
  const hasChoice = order.status >= SENT && order.dvyType !== 2 && order.dvyType !== 5 && !isVirtual(order);
  return { type: hasChoice ? 'chooseRefundWay' : 'applyRefund', routeExtra };
}

export const actionForWholeOrder = (orderDetail: MallOrderDetail): MallRefundEntryAction =>
  canApplyWholeOrderRefund(orderDetail)
    ? actionForRouteExtra({ orderDetail, way: 'money', item: null })
    : null;

export function actionForItem(
  orderDetail: MallOrderDetail,
  item: MallOrderDetailLine,
): MallRefundEntryAction {
  const refundSn = item.refundSn.trim();
  if (refundSn) return { type: 'refundDetail', refundSn };
  return isItemEligibleForNewRefund(orderDetail, item)
    ? actionForRouteExtra({ orderDetail, way: 'money', item })
    : null;
}

/** The whole order, or the only thing that is left, or what has been asked for already. */
export function resolveFromOrderDetail(order: MallOrderDetail): MallRefundEntryAction {
  const eligible = order.orderItemDtos.filter((line) => isItemEligibleForNewRefund(order, line));
  const [only] = eligible.length === 1 ? eligible : [];
  const refundSn = refundSnIn(order);
  return (
    actionForWholeOrder(order) ??
    (only ? actionForItem(order, only) : null) ??
    (refundSn ? { type: 'refundDetail', refundSn } : null)
  );
}
