/** What the pages of an order have in common. */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MallOrdersRoute } from '@/shared/routes/mall-routes';
import type { MallOrderDetail } from '../../../shop/domain/order';
import { isItemEligibleForNewRefund } from '../../../shop/domain/refund';
import { canApplyWholeOrderRefund } from '../../domain/refund-entry';
import { MallOrderActionButton, type MallOrderActionButtonProps } from '../acts/mall-order-action-button';
import { MallRefundEntryFlow } from '../acts/mall-refund-entry-flow';
import { MallOrderPaymentCommodityCard } from './mall-order-payment-commodity-card';

/** Nobody sends anything to where it is fetched or can't be sent. */
export const shownAddress = ({ userAddrDto, dvyType, orderMold }: MallOrderDetail) =>
  [2, 5].includes(dvyType) || [1, 3].includes(orderMold) ? null : userAddrDto;

/** Back to where it was opened from, or to all orders. */
export function leaveOrder(screen: ScreenContext): void {
  if (screen.canPop) screen.close();
  else screen.navigator.go(MallOrdersRoute.at());
}

export interface OrderLinesProps {
  readonly order: MallOrderDetail;
  /** Each with its freight and the order's remark. */
  readonly detailed?: boolean;
  /** Each with the way to its refund. */
  readonly refundable?: boolean;
}

export function OrderLines({ order, detailed = false, refundable = false }: OrderLinesProps) {
  const screen = useScreen();
  return order.orderItemDtos.map((line) => {
    const label = line.refundSn.trim()
      ? pick('查看售后', 'View after-sales')
      : isItemEligibleForNewRefund(order, line) && pick('申请退款', 'Apply Refund');
    const act = () => MallRefundEntryFlow.openItemFromOrderDetail(screen, order, line);
    return (
      <MallOrderPaymentCommodityCard
        key={line.orderItemId}
        line={line}
        order={detailed ? order : undefined}
        action={refundable && label ? { label, act } : null}
      />
    );
  });
}

type Look = Pick<MallOrderActionButtonProps, 'look'>;

/** Only where the shop can give all of it back at once. */
export function WholeOrderRefund({ order, look }: { order: MallOrderDetail } & Look) {
  const screen = useScreen();
  if (!canApplyWholeOrderRefund(order)) return null;
  return (
    <MallOrderActionButton
      wide
      look={look}
      label={pick('整单退款', 'Refund entire order')}
      act={() => MallRefundEntryFlow.openWholeOrderFromOrderDetail(screen, order)}
    />
  );
}
