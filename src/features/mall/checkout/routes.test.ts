/*
 * Checks the checkout routes together with those of the cart, because opening the order page
 * without its `extra` has to end on the cart page.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes as cart } from '../cart/routes';
import { routes } from './routes';

testRoutes([...cart, ...routes], {
  plain: ['/mall_shop/cart'],
  opens: [
    [
      '/mall_shop/invoice-edit?shop-id=s&station-id=4',
      '/mall_shop/invoice-edit',
      { shopId: 's', stationId: '4' },
    ],
  ],
  needExtra: ['/mall_shop/submit-order'],
  refuses: ['/mall_shop/invoice-edit?station-id=x'],
  redirects: [['/mall_shop/submit-order', '/mall_shop/cart']],
});
