/*
 * Registers the cart page, whose module is imported only when the route asks for it.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { MallCartRoute } from '@/shared/routes/mall-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MallCartRoute, () => import('./presentation/mall-cart-page').then((file) => file.MallCartPage)),
];
