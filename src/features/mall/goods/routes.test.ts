/*
 * Lists the goods paths with the route and parameters expected for them; the `station-id` query
 * isn't among those parameters.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: ['/mall_shop/product-collection', '/mall_shop/footprints'],
  opens: [
    ['/mall_shop/product/7', '/mall_shop/product/:productId', { productId: '7' }],
    [
      '/mall_shop/product/7/reviews?station-id=x',
      '/mall_shop/product/:productId/reviews',
      { productId: '7' },
    ],
  ],
});
