/*
 * Checks that both link names lead to the product page and that the last of a repeated query key
 * wins.
 */
import { testLinks } from '@/shared/navigation/test-links';
import { MallRouteResolvers } from './route-resolvers';

testLinks(MallRouteResolvers.register, [
  ['mv://product/88?a=1&a=2', '/mall_shop/product/88?a=2'],
  ['mv://mall-product/88', '/mall_shop/product/88'],
]);
