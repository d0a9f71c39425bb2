/*
 * Lists the routes for orders, after-sales and refunds, each with a loader for its page and a
 * redirect that runs the check for a signed-in user. Pages that work from a handed-over record use
 * `withRecord`, the others `forUsers`. Pages come in through dynamic imports, so this list can be
 * read without loading them.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  MallAfterSalesRoute,
  MallApplyRefundRoute,
  MallChooseRefundWayRoute,
  MallOrdersRoute,
  MallRefundDetailRoute,
  MallRefundReturnLogisticsRoute,
  MallRefundShippingDetailRoute,
  MallSelectRefundProductRoute,
} from '@/shared/routes/mall-routes';

/**
 * For pages that find what they need from the location alone, such as `:refundId`, and so have
 * only the sign-in check.
 */
const forUsers = { redirect: AuthRequiredMixin.defaultRedirect };

/** A link brings nothing beside its location. Without that there is nothing to show but the list. */
const withRecord: Pick<PageRoute, 'redirect'> = {
  // The sign-in check goes first, and its redirect wins. Only when it has none does `??` go on to
  // look at `extra`: with a record the result is null and the page opens, without one it is the
  // after-sales list.
  redirect: (at) => AuthRequiredMixin.defaultRedirect(at) ?? (at.extra ? null : MallAfterSalesRoute.at()),
};

/**
 * Two routes share each of these modules. The module system keeps a loaded module, so opening the
 * second page doesn't evaluate it again.
 */
const lists = () => import('./presentation/list/order-list-pages');
const choices = () => import('./presentation/application/refund-choice-pages');

/**
 * A new page that reads its `extra` belongs under `withRecord`; under `forUsers` it would also
 * open from a bare link.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(MallOrdersRoute, async () => (await lists()).OrdersPage, forUsers),
  pageRoute(MallAfterSalesRoute, async () => (await lists()).AfterSalesPage, forUsers),
  pageRoute(
    MallSelectRefundProductRoute,
    async () => (await choices()).MallRefundProductSelectPage,
    withRecord,
  ),
  pageRoute(MallChooseRefundWayRoute, async () => (await choices()).MallRefundChooseWayPage, withRecord),
  pageRoute(
    MallApplyRefundRoute,
    async () => (await import('./presentation/application/mall-refund-apply-page')).MallRefundApplyPage,
    withRecord,
  ),
  pageRoute(
    MallRefundDetailRoute,
    async () => (await import('./presentation/detail/mall-refund-detail-page')).MallRefundDetailPage,
    forUsers,
  ),
  pageRoute(
    MallRefundReturnLogisticsRoute,
    async () =>
      (await import('./presentation/return/mall-refund-return-logistics-page')).MallRefundReturnLogisticsPage,
    forUsers,
  ),
  pageRoute(
    MallRefundShippingDetailRoute,
    async () =>
      (await import('./presentation/return/mall-refund-shipping-detail-page')).MallRefundShippingDetailPage,
    withRecord,
  ),
];
