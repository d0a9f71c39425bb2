/*
 * Checks the refund routes together with those of the orders and of the mall. They are tested as
 * one list because the expected locations and redirects cross the borders between the three, such
 * as `/mall_shop` leading to the list of orders.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes as orders } from '../orders/routes';
import { routes as mall } from '../routes';
import { routes } from './routes';

/**
 * Used twice below, as pages that need an `extra` and as redirects to the after-sales list, so
 * both expectations stay in step.
 */
const withRecord = [
  '/mall_shop/apply-refund',
  '/mall_shop/select-refund-product',
  '/mall_shop/choose-refund-way',
  '/mall_shop/refund-shipping-detail',
];

// `/mall_shop/order-logistics` needs an `extra` as well but stays out of `withRecord`, because
// without one it leads to the orders and not to after-sales.
testRoutes([...mall, ...orders, ...routes], {
  plain: ['/mall_shop/orders', '/mall_shop/after-sales'],
  opens: [
    ['/mall_shop/orders/12', '/mall_shop/orders/:orderId', { orderId: '12' }],
    ['/mall_shop/invoice-apply/7', '/mall_shop/invoice-apply/:orderId', { orderId: '7' }],
    ['/mall_shop/invoice-confirm/7', '/mall_shop/invoice-confirm/:orderId', { orderId: '7' }],
    ['/mall_shop/invoice-detail/7', '/mall_shop/invoice-detail/:orderId', { orderId: '7' }],
    ['/mall_shop/details-of-refund/7', '/mall_shop/details-of-refund/:refundId', { refundId: '7' }],
    [
      '/mall_shop/refund-return-logistics/7',
      '/mall_shop/refund-return-logistics/:refundSn',
      { refundSn: '7' },
    ],
  ],
  needExtra: ['/mall_shop/order-logistics', ...withRecord],
  redirects: [
    ['/mall_shop', '/mall_shop/orders'],
    ['/mall_shop/', '/mall_shop/orders'],
    ['/mall_shop/order-logistics', '/mall_shop/orders'],
    ...withRecord.map((location) => [location, '/mall_shop/after-sales'] as const),
  ],
});
