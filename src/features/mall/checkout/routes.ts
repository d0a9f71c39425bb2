/*
 * Ties the order page and the invoice page to their routes. Each page sits behind a dynamic
 * import, so reading this list doesn't load it. The order page also needs an `extra`, without
 * which it redirects.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { MallCartRoute, MallInvoiceEditRoute, MallSubmitOrderRoute } from '@/shared/routes/mall-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(
    MallSubmitOrderRoute,
    () => import('./presentation/order/mall-submit-order-page').then((file) => file.MallSubmitOrderPage),
    // After a restart nobody knows any more what was to be bought.
    { redirect: ({ extra }) => (extra ? null : MallCartRoute.at()) },
  ),
  pageRoute(MallInvoiceEditRoute, () =>
    import('./presentation/invoice/mall-submit-order-invoice-edit-page').then(
      (file) => file.MallSubmitOrderInvoiceEditPage,
    ),
  ),
];
