import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    ['/mall_shop/addresses?select-for-checkout=true', '/mall_shop/addresses', { selectForCheckout: true }],
    ['/mall_shop/edit-address?addr-id=x', '/mall_shop/edit-address', {}],
  ],
  refuses: ['/mall_shop/addresses?select-for-checkout=1'],
});
