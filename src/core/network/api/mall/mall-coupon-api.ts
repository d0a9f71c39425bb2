import { text } from '../../../json/record';
import { type ApiOf, get, post } from '../endpoint';

export const mallCouponRows = {
  /** As the service sent them: which of them can be shown is the mall's to say. */
  listByProdId: get('/coupon/listByProdId', {
    query: ({ prodId, shopId }: { prodId: string; shopId: string }) => ({ prodId, shopId, stationId: '' }),
    read: (data): readonly unknown[] => (Array.isArray(data) ? data : []),
  }),
  /** Answers what to tell the user. */
  receive: post('/p/myCoupon/receive', {
    sameWhenAskedAgain: true,
    body: ({ couponId }: { couponId: string }) => couponId,
    read: text,
  }),
};

export type MallCouponApi = ApiOf<typeof mallCouponRows>;
