/*
 * Follows coupons from the service's JSON through mapProductCouponList to their line in both
 * languages, and checks how high the coupon sheet opens.
 */
import { afterEach, expect, it } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';
import { mapProductCouponList } from '../../domain/product-coupons';
import { formatMallProductCouponLine } from './format-mall-product-coupon-line';
import { mallProductCouponSheetInitialChildSize } from './mall-product-coupon-sheet';

// The language outlives a test, so without this a later one would start in English.
afterEach(() => setLanguage('zh'));

/**
 * With canUse set, a coupon needs no stocks to get through the mapper.
 */
const sent = (coupon: object) => ({ couponId: 7, canUse: true, ...coupon });

// The English percentage is 100 less ten times the tenths: 8.5 gives 15. It is held between 1 and
// 99, so tenths of 0 read 99% instead of 100%.
it.each([
  [{ couponType: 1, cashCondition: 199.9, reduceAmount: 20 }, '满¥199.9减¥20', '¥20 off on ¥199.9+'],
  [{ couponType: 3, reduceAmount: '5' }, '满¥0减¥5', '¥5 off on ¥0+'],
  [{ couponType: 2, cashCondition: 100, couponDiscount: 8.5 }, '满¥100打8.5折', '15% off on ¥100+'],
  [{ couponType: 2, cashCondition: 12.05, couponDiscount: 9.95 }, '满¥12.05打9.95折', '1% off on ¥12.05+'],
  [{ couponType: 2, cashCondition: 0.001, couponDiscount: 0 }, '满¥0打0折', '99% off on ¥0+'],
])('%j reads %s', (coupon, zh, en) => {
  const [shown] = mapProductCouponList([sent(coupon)]);
  setLanguage('zh');
  expect(shown && formatMallProductCouponLine(shown)).toBe(zh);
  setLanguage('en');
  expect(shown && formatMallProductCouponLine(shown)).toBe(en);
});

it('leaves out what nobody can make sense or use of', () => {
  const good = sent({ couponType: 1, reduceAmount: 5, shopName: '', startTime: '' });
  // Each object here differs from the good one in what makes it fail; the last has a reduceAmount,
  // but type 2 needs couponDiscount.
  const bad = [
    null,
    'coupon',
    { ...good, canUse: false, stocks: 0 },
    { ...good, couponId: null },
    { ...good, couponType: 5 },
    { ...good, reduceAmount: null },
    { ...good, couponType: 2 },
  ];
  const [coupon, ...others] = mapProductCouponList([...bad, good]);
  expect(others).toEqual([]);
  expect(coupon).toMatchObject({ couponId: '7', shopName: null, valid: { from: null } });
});

// One coupon on 800 gives (152 + 232) / 800 = 0.48; ten would give 2.19 and are capped.
it.each([
  [10, 800, 0.65],
  [1, 800, 0.48],
  [0, 800, 0.45],
  [3, 0, 0.45],
])('%i coupons on a screen of %i open a sheet of %f', (count, height, size) =>
  expect(mallProductCouponSheetInitialChildSize(count, height)).toBeCloseTo(size),
);
