/*
 * Keeps a set of favorite product ids for each user, which one request toggles and another pages
 * through as product cards.
 */
import { jsonParseString } from '@/core/json/json-readers';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { favoriteProducts } from '../../world/mall/favorite-products';
import { products } from '../../world/mall/products';
import { productCard } from './prods';

export const mallCollection: Family = {
  digits: ['prodId'],
  endpoints: [
    get('/p/user/collection/prods', 'user', ({ world, user, query }) => {
      // A Set keeps the order of insertion, so the reversed copy starts with the latest favorite.
      const favorites = [...(world.get(favoriteProducts).get(user.id) ?? [])].reverse();
      // Ids without a product vanish here, before paging, so they take up no place on a page.
      const found = favorites.flatMap((id) => world.get(products).get(id) ?? []);
      const { records, ...page } = pageOf(found, query, productCard);
      return { ...page, records: [{ products: records }] };
    }),
    /** The body is the product's identifier and nothing else. */
    post('/p/user/collection/addOrCancel', 'user', ({ world, user, wholeBody }) => {
      const productId = jsonParseString(wholeBody).trim();
      if (!world.get(products).has(productId)) throw new BusinessError('404', '商品不存在');
      const all = world.get(favoriteProducts);
      const favorites = all.get(user.id) ?? new Set();
      all.set(user.id, favorites);
      // Set.delete tells whether the id was there: true means it was a favorite and now is not,
      // hence the answer false.
      if (favorites.delete(productId)) return false;
      favorites.add(productId);
      return true;
    }),
  ],
};
