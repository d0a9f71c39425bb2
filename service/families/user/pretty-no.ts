/*
 * Sells pretty numbers and lets their holders renew, wear and take them off. The numbers, holdings
 * and orders live in the world's prettyNumbers, and the endpoints here read requests, call it and
 * shape the answers. Buying and renewing take two steps: an order is made and its number returned,
 * then pay settles that order through the ledger. Paying, wearing and taking off are followed by
 * profileChanged for the caller.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { happenings } from '../../world/happenings';
import { ledger } from '../../world/money/ledger';
import {
  graceEnd,
  holdingStatus,
  type Package,
  type PrettyNumber,
  prettyNumbers,
} from '../../world/people/pretty-numbers';
import type { World } from '../../world/world';

/**
 * Both prices are the same and the rate is 1, so the app has no discount to show.
 */
const packageRecord = (one: Package) => ({
  pricingItemId: one.id,
  assetCode: 'DIAMOND',
  packageCode: one.code,
  packageName: one.name,
  packageMonths: one.months,
  salePrice: one.price,
  originalPrice: one.price,
  giftDays: one.giftDays,
  discountRate: 1,
});

/**
 * Shared by the page and the detail of the mall. bizStatus is worked out from the holdings at each
 * call, 1 when somebody holds the number and 0 when it is free, so there is no stored flag to keep
 * in step.
 */
function numberRecord(world: World, number: PrettyNumber) {
  return {
    id: number.id,
    prettyNo: number.number,
    digits: number.number.length,
    patternType: number.pattern,
    tagsJson: '[]',
    saleStatus: 1,
    bizStatus: world.get(prettyNumbers).holdingOf(number) ? 1 : 0,
    remark: '',
    sortOrder: 0,
    pricingItems: number.packages.map(packageRecord),
  };
}

export const prettyNo: Family = {
  digits: ['id', 'assetId', 'prettyNoId', 'pricingItemId', 'userId'],
  endpoints: [
    get('/p/user/pretty-no/assets', 'user', ({ world, user }) => {
      const numbers = world.get(prettyNumbers);
      // This is the number itself and not the id of a holding, which is why it is compared with
      // holding.number.number below.
      const worn = numbers.wornBy(user.id);
      return numbers.heldBy(user.id).map((holding) => ({
        assetId: holding.id,
        prettyNoId: holding.number.id,
        prettyNo: holding.number.number,
        assetStatus: holdingStatus(holding),
        // One whose time is up isn't worn any more.
        wearStatus: holding.number.number === worn ? 1 : 0,
        effectiveTime: beijingTime(holding.from),
        expireTime: beijingTime(holding.until),
        expireTimeMillis: holding.until,
        graceExpireTime: beijingTime(graceEnd(holding)),
        gift: holding.isGift,
      }));
    }),
    get('/p/user/pretty-no/mall/page', 'anybody', ({ world, query }) => {
      // Either filter may be left out: null digits let any length through, and a blank keyword is
      // contained in any number. With digits 8 and keyword 66, only numbers of eight digits with
      // 66 somewhere in them remain.
      const [digits, keyword] = [query.intOrNull('digits'), query.string('keyword').trim()];
      const found = world
        .get(prettyNumbers)
        .all.filter(
          ({ number }) => (digits === null || number.length === digits) && number.includes(keyword),
        );
      return pageOf(found, query, (number) => numberRecord(world, number));
    }),
    get('/p/user/pretty-no/mall/:prettyNo', 'anybody', ({ world, path }) => {
      // A number that isn't found is no error here: the empty result of find is passed on as the
      // answer. Ordering such a number does fail, with 404.
      const number = world.get(prettyNumbers).find(path.prettyNo);
      return number && { ...numberRecord(world, number), sourceType: 'SYSTEM' };
    }),
    post('/p/user/pretty-no/orders/purchase', 'user', ({ world, user, body }) => {
      const number = world.get(prettyNumbers).find(body.string('prettyNo'));
      if (!number) throw new BusinessError('404', '靓号不存在');
      // The null says that no holding is being renewed; the renewal below passes its holding
      // instead. No ledger is involved until pay.
      return world.get(prettyNumbers).order(user.id, number, body.string('pricingItemId'), null).no;
    }),
    post('/p/user/pretty-no/orders/renew', 'user', ({ world, user, body }) => {
      const all = world.get(prettyNumbers);
      // The holding is looked up together with the caller's id, and the number to renew comes from
      // it rather than from the request.
      const holding = all.own(user.id, body.string('assetId'));
      // Refused before an order is made, so no order is left behind that could be paid.
      if (holding.isGift) throw new BusinessError('409', '赠送的靓号不能续费');
      return all.order(user.id, holding.number, body.string('pricingItemId'), holding).no;
    }),
    post('/p/user/pretty-no/orders/pay', 'user', ({ world, user, body }) => {
      // Everything in the answer is read from the order that pay returns, so paidAt and until are
      // those of the finished payment. If pay throws, nobody is told of a change.
      const order = world.get(prettyNumbers).pay(user.id, body.string('orderNo'), world.get(ledger));
      world.get(happenings).tell('profileChanged', user.id);
      return {
        id: order.id,
        orderNo: order.no,
        userId: user.id,
        prettyNo: order.number.number,
        bizType: order.renews ? 'RENEW' : 'PURCHASE',
        packageCode: order.package.code,
        payableAmount: order.package.price,
        assetCode: 'DIAMOND',
        orderStatus: 1,
        payTime: beijingTime(order.paidAt),
        expireTime: beijingTime(order.until),
      };
    }),
    post('/p/user/pretty-no/assets/:assetId/wear', 'user', ({ world, user, path }) => {
      // Wearing and taking off are the same call with a different flag. The worn number is part of
      // the person's profile, hence the news that follows.
      world.get(prettyNumbers).wear(user.id, path.assetId, true);
      world.get(happenings).tell('profileChanged', user.id);
    }),
    post('/p/user/pretty-no/assets/:assetId/unwear', 'user', ({ world, user, path }) => {
      world.get(prettyNumbers).wear(user.id, path.assetId, false);
      world.get(happenings).tell('profileChanged', user.id);
    }),
  ],
};
