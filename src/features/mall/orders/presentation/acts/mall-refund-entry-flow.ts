/*
 * Turns an order, one of its lines or a route's extra into a single refund action, then opens the
 * page which that action asks for. The domain functions decide and `follow` carries the decision
 * out, by pushing a page or showing a toast. Refund details go through `openRefundDetail`, which
 * shares one module-level variable between callers, so a second call does nothing while the first
 * page is open.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import {
  MallApplyRefundRoute,
  MallChooseRefundWayRoute,
  MallRefundDetailRoute,
} from '@/shared/routes/mall-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { MallOrderDetail, MallOrderDetailLine } from '../../../shop/domain/order';
import type { MallRefundApplyRouteExtra } from '../../../shop/domain/refund';
import {
  actionForItem,
  actionForRouteExtra,
  actionForWholeOrder,
  type MallRefundEntryAction,
  resolveFromOrderDetail,
} from '../../domain/refund-entry';

/**
 * The visit under way, or null. It belongs to the module, so it holds across screens and orders.
 */
let openRefundDetail: Promise<unknown> | null = null;

/** Every way to a refund, a new one or one that is on record. Each ends when the user has come back. */
export const MallRefundEntryFlow = {
  openFromOrderDetail: (screen: ScreenContext, order: MallOrderDetail) =>
    follow(screen, resolveFromOrderDetail(order)),
  openWholeOrderFromOrderDetail: (screen: ScreenContext, order: MallOrderDetail) =>
    follow(screen, actionForWholeOrder(order)),
  openItemFromOrderDetail: (screen: ScreenContext, order: MallOrderDetail, item: MallOrderDetailLine) =>
    follow(screen, actionForItem(order, item)),
  openFromRouteExtra: (screen: ScreenContext, extra: MallRefundApplyRouteExtra) =>
    follow(screen, actionForRouteExtra(extra)),

  /** There is one refund's page at a time in the whole app. */
  async openRefundDetail(screen: ScreenContext, refundSn: string): Promise<void> {
    const refundId = refundSn.trim();
    // A blank number such as "  " trims to '' and opens nothing. A call during another visit ends
    // at once and doesn't wait for that visit.
    if (!refundId || openRefundDetail) return;
    const visit = screen.push(MallRefundDetailRoute.to({ refundId }));
    // Set with no await since the check above, so two quick taps can't both push.
    openRefundDetail = visit;
    try {
      await visit;
    } finally {
      // This runs when the push fails too. Otherwise the variable would stay set and block later
      // visits.
      if (openRefundDetail === visit) openRefundDetail = null;
    }
  },
};

async function follow(screen: ScreenContext, action: MallRefundEntryAction): Promise<void> {
  // A missing action has no type and so ends in the toast, like an unknown one.
  switch (action?.type) {
    case 'refundDetail':
      return MallRefundEntryFlow.openRefundDetail(screen, action.refundSn);
    case 'chooseRefundWay':
      return void (await screen.push(MallChooseRefundWayRoute.to({}, action.routeExtra)));
    case 'applyRefund':
      return void (await screen.push(MallApplyRefundRoute.to({}, action.routeExtra)));
    default:
      MvToast.show(
        screen,
        pick('当前订单暂不可申请售后', 'This order is not available for after-sales right now.'),
      );
  }
}
