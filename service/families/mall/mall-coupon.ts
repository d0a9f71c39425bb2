/*
 * Shows the coupons of a shop and lets a user take one. The listing joins each coupon with the
 * caller's own copy, if there is one, and couponRecord turns the pair into the wire form, which
 * the order confirmation uses as well.
 */
import { clock } from '@/core/async/clock';
import { jsonParseString } from '@/core/json/json-readers';
import { beijingTime } from '../../beijing-time';
import { type Family, get, post } from '../../endpoint';
import { type Coupon, coupons, type OwnCoupon } from '../../world/mall/coupons';
import { products } from '../../world/mall/products';
import { shops } from '../../world/mall/shops';
import { yuan } from '../../world/money/money';

export function couponRecord(coupon: Coupon, own: OwnCoupon | null) {
  const hasBegun = coupon.startsAt <= clock.now();
  // A coupon is worth either an amount or a share, so reduceAmount and couponDiscount are never
  // both filled. With own null and 3 left, it can be received; once taken, it cannot, however many
  // are left.
  return {
    couponId: coupon.id,
    couponUserId: own?.id ?? null,
    couponType: coupon.kind === 'amount' ? 1 : 2,
    cashCondition: yuan(coupon.from),
    reduceAmount: coupon.kind === 'amount' ? yuan(coupon.value) : null,
    couponDiscount: coupon.kind === 'share' ? coupon.value : null,
    shopId: coupon.shopId,
    stationId: 0,
    suitableProdType: 0,
    validTimeType: 1,
    startTime: beijingTime(coupon.startsAt),
    endTime: beijingTime(coupon.endsAt),
    stocks: coupon.left,
    canReceive: own === null && coupon.left > 0,
    // Also of one that the user would have to take first.
    canUse: hasBegun && (own ? !own.isUsed : coupon.left > 0),
  };
}

export const mallCoupon: Family = {
  digits: ['couponId', 'couponUserId', 'shopId'],
  endpoints: [
    get('/coupon/listByProdId', 'anybody', ({ world, user, query }) => {
      // The product's own shop wins; the shopId of the query counts only when the product is not
      // found.
      const shopId = world.get(products).get(query.string('prodId'))?.shopId ?? query.string('shopId');
      const all = world.get(coupons);
      return all.of(shopId).flatMap((coupon) => {
        // Without a signed-in user there is no own copy, and the coupon is shown as one still to
        // be taken.
        const own = user && all.takenBy(user.id, coupon);
        // Each is good once: whoever has used it gets it no more.
        if (own?.isUsed) return [];
        return { ...couponRecord(coupon, own), shopName: world.get(shops).get(shopId)?.name };
      });
    }),
    /** The body is the coupon's identifier and nothing else. */
    post('/p/myCoupon/receive', 'user', ({ world, user, wholeBody }) => {
      world.get(coupons).take(user.id, jsonParseString(wholeBody).trim());
      return '领取成功';
    }),
  ],
};
