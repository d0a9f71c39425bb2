/*
 * Turns app links for `product` and `mall-product` into the route of the product page, passing the
 * link's query on as parameters.
 */
import type { RouteRegistry, RouteResolver } from '@/shared/navigation/protocol/route-registry';
import { MallProductDetailRoute } from '@/shared/routes/mall-routes';

const productResolver: RouteResolver = {
  name: 'MallProductResolver',
  supports: (resource) => resource === 'product' || resource === 'mall-product',
  // A link without an id still resolves, with an empty `productId`.
  resolve: ({ id, query }) => ({ route: MallProductDetailRoute.at({ productId: id ?? '' }), params: query }),
};

export const MallRouteResolvers = {
  register: (registry: RouteRegistry): void => registry.register(productResolver, 80),
};
