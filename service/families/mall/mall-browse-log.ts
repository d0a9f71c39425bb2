/*
 * Keeps a list of visited products for each user, the newest visit first and one visit per
 * product. Recording a visit rewrites the list, paging reads it in stored order, and deleting
 * filters it by visit id. Product details are looked up at reading time, not stored with the
 * visit.
 */
import { clock } from '@/core/async/clock';
import { jsonParseString } from '@/core/json/json-readers';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { del, type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { browseLog } from '../../world/mall/browse-log';
import { products } from '../../world/mall/products';
import { yuan } from '../../world/money/money';
import { newIds } from '../../world/new-ids';

export const mallBrowseLog: Family = {
  digits: ['prodBrowseLogId', 'prodId'],
  endpoints: [
    post('/p/prodBrowseLog', 'user', ({ world, user, body }) => {
      const productId = body.string('prodId');
      if (!world.get(products).has(productId)) throw new BusinessError('404', '商品不存在');
      // Dropping the earlier visit makes a repeated one move the product to the front, under a new
      // id, instead of listing it twice.
      const others = (world.get(browseLog).get(user.id) ?? []).filter(
        (visit) => visit.productId !== productId,
      );
      const visit = { id: world.get(newIds).next(), productId, at: clock.now() };
      world.get(browseLog).set(user.id, [visit, ...others]);
    }),
    get('/p/prodBrowseLog/page', 'user', ({ world, user, query }) =>
      pageOf(world.get(browseLog).get(user.id) ?? [], query, ({ id, productId, at }) => {
        // For a product that is no longer found, the visit stays in the list with a price made
        // from 0.
        const product = world.get(products).get(productId);
        return {
          prodBrowseLogId: id,
          browseTime: beijingTime(at),
          prodId: productId,
          pic: product?.pictures[0],
          prodName: product?.name,
          price: yuan(product?.skus[0].price ?? 0),
        };
      }),
    ),
    del('/p/prodBrowseLog', 'user', ({ world, user, wholeBody }) => {
      // A body that is not an array removes nothing.
      const unwanted = Array.isArray(wholeBody) ? wholeBody.map((id) => jsonParseString(id)) : [];
      const visits = world.get(browseLog).get(user.id) ?? [];
      world.get(browseLog).set(
        user.id,
        visits.filter(({ id }) => !unwanted.includes(id)),
      );
    }),
  ],
};
