import { pick } from '@/core/l10n/pick';
import type { MallProductCouponBrief } from '../../../shop/domain/coupon';

/** An amount of yuan in its shortest form: 12, 12.5, 12.05. */
export const shortAmount = (amount: number): string =>
  Number.isInteger(amount) ? String(amount) : amount.toFixed(2).replace(/\.?0{1,2}$/, '');

/** What a coupon gives and from which amount on, in one line. */
export function formatMallProductCouponLine({
  value,
  cashCondition,
}: Pick<MallProductCouponBrief, 'value' | 'cashCondition'>): string {
  const from = shortAmount(cashCondition);
  if ('off' in value) {
    const off = shortAmount(value.off);
    return pick(`满¥${from}减¥${off}`, `¥${off} off on ¥${from}+`);
  }
  // The Chinese way names what is left of the price, in tenths.
  const percent = Math.min(99, Math.max(1, Math.round(100 - 10 * value.tenths)));
  return pick(`满¥${from}打${shortAmount(value.tenths)}折`, `${percent}% off on ¥${from}+`);
}
