/*
 * Turns the raw coupon list of a product into typed briefs. What isn't a JSON object is dropped
 * first; then couponOf reads each remaining entry and gives null for one to leave out, which
 * flatMap removes through the empty list. worthOf settles whether the value is an amount off or
 * tenths of the price.
 */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { filled, flag, id, int, intOrNull, real, realOrNull, text } from '@/core/json/record';
import type { MallProductCouponBrief } from '../../shop/domain/coupon';

const OF_DAYS = 2;

/** The coupons of a product as the service sent them, without those that nobody could make sense or use of. */
export const mapProductCouponList = (sent: readonly unknown[]): readonly MallProductCouponBrief[] =>
  sent.filter(isJsonObject).flatMap((coupon) => couponOf(coupon) ?? []);

function couponOf(json: JsonObject): MallProductCouponBrief | null {
  const canUse = flag(json.canUse);
  const couponId = text(json.couponId);
  const value = worthOf(json);
  // The value is an object, so a reduction of 0 still counts as one. Without stock a coupon stays
  // only if canUse is set: stocks 0 with canUse false goes, stocks 0 with canUse true stays.
  if (!couponId || !value || (int(json.stocks) <= 0 && !canUse)) return null;
  const days = intOrNull(json.validDays);
  const couponUserId = text(json.couponUserId);
  return {
    couponId,
    couponUserId: couponUserId || null,
    value,
    canUse,
    shopId: id(json.shopId),
    stationId: id(json.stationId),
    cashCondition: real(json.cashCondition),
    suitableProdType: int(json.suitableProdType),
    shopName: filled(json.shopName),
    stationName: filled(json.stationName),
    valid:
      int(json.validTimeType) === OF_DAYS && days !== null
        ? { days }
        : { from: filled(json.startTime), to: filled(json.endTime) },
    canReceive: flag(json.canReceive),
  };
}

/**
 * The type decides which field is read, so a coupon of type 2 that has just a reduceAmount gives
 * null.
 */
function worthOf(json: JsonObject): MallProductCouponBrief['value'] | null {
  const off = realOrNull(json.reduceAmount);
  const tenths = realOrNull(json.couponDiscount);
  switch (int(json.couponType)) {
    case 1:
    case 3:
      return off === null ? null : { off };
    case 2:
      return tenths === null ? null : { tenths };
    default:
      return null;
  }
}
