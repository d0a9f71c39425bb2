/*
 * States what the mall's locations are expected to do: open plainly, open with typed parameters,
 * ask for an `extra`, be refused or lead elsewhere. Each entry under `opens` holds a location, the
 * pattern it should match and the parameters it should give.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

// The query cases show two ways to treat a value that doesn't parse. `addr-id=x` and the reviews'
// `station-id=x` are dropped and the page still opens, while `station-id=x` on `invoice-edit` is
// refused. A flag must be spelled out: `select-for-checkout=true` gives true, and `1` is refused.
// Names change from `shop-id` in the address to `shopId` in the parameters, and ids stay strings,
// as in `'4'`.
testRoutes(routes, {
  plain: [
    '/mall_shop/orders',
    '/mall_shop/product-collection',
    '/mall_shop/footprints',
    '/mall_shop/cart',
    '/mall_shop/submit-order',
    '/mall_shop/after-sales',
  ],
  opens: [
    ['/mall_shop/orders/12', '/mall_shop/orders/:orderId', { orderId: '12' }],
    ['/mall_shop/addresses?select-for-checkout=true', '/mall_shop/addresses', { selectForCheckout: true }],
    ['/mall_shop/edit-address?addr-id=x', '/mall_shop/edit-address', {}],
    [
      '/mall_shop/invoice-edit?shop-id=s&station-id=4',
      '/mall_shop/invoice-edit',
      { shopId: 's', stationId: '4' },
    ],
    ['/mall_shop/product/7', '/mall_shop/product/:productId', { productId: '7' }],
    [
      '/mall_shop/product/7/reviews?station-id=x',
      '/mall_shop/product/:productId/reviews',
      { productId: '7' },
    ],
    ['/mall_shop/details-of-refund/7', '/mall_shop/details-of-refund/:refundId', { refundId: '7' }],
    [
      '/mall_shop/refund-return-logistics/7',
      '/mall_shop/refund-return-logistics/:refundSn',
      { refundSn: '7' },
    ],
    ['/mall_shop/invoice-apply/7', '/mall_shop/invoice-apply/:orderId', { orderId: '7' }],
    ['/mall_shop/invoice-confirm/7', '/mall_shop/invoice-confirm/:orderId', { orderId: '7' }],
    ['/mall_shop/invoice-detail/7', '/mall_shop/invoice-detail/:orderId', { orderId: '7' }],
  ],
  needExtra: [
    '/mall_shop/apply-refund',
    '/mall_shop/select-refund-product',
    '/mall_shop/choose-refund-way',
    '/mall_shop/order-logistics',
    '/mall_shop/refund-shipping-detail',
  ],
  refuses: [
    '/mall_shop/addresses?select-for-checkout=1',
    '/mall_shop/invoice-edit?station-id=x',
    '/mall_shop/apply-refund',
    '/mall_shop/select-refund-product',
    '/mall_shop/choose-refund-way',
  ],
  redirects: [
    ['/mall_shop', '/mall_shop/orders'],
    ['/mall_shop/', '/mall_shop/orders'],
    ['/mall_shop/order-logistics', '/mall_shop/orders'],
    ['/mall_shop/refund-shipping-detail', '/mall_shop/after-sales'],
  ],
});
