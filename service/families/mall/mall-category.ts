/*
 * Lists the product categories for anybody, signed in or not, with just their ids and names.
 */
import { type Family, get } from '../../endpoint';
import { categories } from '../../world/mall/products';

export const mallCategory: Family = {
  digits: ['categoryId'],
  endpoints: [
    get('/category/categoryInfo', 'anybody', ({ world }) => ({
      categoryInfo: world.get(categories).map(({ id, name }) => ({ categoryId: id, categoryName: name })),
    })),
  ],
};
