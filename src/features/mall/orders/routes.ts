/*
 * Ties the order routes to their pages, each of which is imported only when its loader is called.
 * All of them put the shared login redirect first, and the logistics route adds a condition of its
 * own.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  MallOrderDetailRoute,
  MallOrderInvoiceApplyRoute,
  MallOrderInvoiceConfirmRoute,
  MallOrderInvoiceDetailRoute,
  MallOrderLogisticsRoute,
  MallOrdersRoute,
} from '@/shared/routes/mall-routes';

/**
 * The logistics route asks this first and looks at its own condition only when no redirect comes
 * of it. Its page needs the extra handed over in navigation; opened without one, it leads to the
 * list of orders instead.
 */
const redirect = AuthRequiredMixin.defaultRedirect;

/** The lists have refunds in them, too: their page is among the refunds' routes. */
export const routes: readonly PageRoute[] = [
  pageRoute(MallOrderDetailRoute, async () => (await import('./presentation/order/order-page')).OrderPage, {
    redirect,
  }),
  pageRoute(
    MallOrderLogisticsRoute,
    async () => (await import('./presentation/parcels/mall-order-logistics-page')).MallOrderLogisticsPage,
    { redirect: (at) => redirect(at) ?? (at.extra ? null : MallOrdersRoute.at()) },
  ),
  pageRoute(
    MallOrderInvoiceApplyRoute,
    async () =>
      (await import('./presentation/invoice/mall-order-invoice-apply-page')).MallOrderInvoiceApplyPage,
    { redirect },
  ),
  pageRoute(
    MallOrderInvoiceConfirmRoute,
    async () =>
      (await import('./presentation/invoice/mall-order-invoice-confirm-page')).MallOrderInvoiceConfirmPage,
    { redirect },
  ),
  pageRoute(
    MallOrderInvoiceDetailRoute,
    async () =>
      (await import('./presentation/invoice/mall-order-invoice-detail-page')).MallOrderInvoiceDetailPage,
    { redirect },
  ),
];
