import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { worldPart } from '../world';
import { shops } from './shops';

export interface Coupon {
  id: string;
  shopId: string;
  /** `amount` takes fen off, `share` leaves so many tenths of the price: 8.5. */
  kind: 'amount' | 'share';
  value: number;
  /** The amount of an order, in fen, from which on it counts. */
  from: number;
  left: number;
  startsAt: number;
  endsAt: number;
}

/** A coupon in somebody's hands. */
export interface OwnCoupon {
  id: string;
  personId: string;
  coupon: Coupon;
  isUsed: boolean;
}

/** The shops' coupons, and who has taken which: one of each, and each good for one order. */
export class Coupons {
  private readonly taken: OwnCoupon[] = [];

  constructor(
    private readonly all: readonly Coupon[],
    private readonly ids: Ids,
  ) {}

  of(shopId: string): readonly Coupon[] {
    return this.all.filter((coupon) => coupon.shopId === shopId && coupon.endsAt > clock.now());
  }

  /** Null for somebody who hasn't taken it. */
  takenBy(personId: string, coupon: Coupon): OwnCoupon | null {
    return this.taken.find((own) => own.personId === personId && own.coupon === coupon) ?? null;
  }

  /** Those of a shop that the person can use for so much. */
  usable(personId: string, shopId: string, goods: number): readonly OwnCoupon[] {
    return this.taken.filter(
      ({ coupon, isUsed, personId: owner }) =>
        owner === personId &&
        !isUsed &&
        coupon.shopId === shopId &&
        coupon.from <= goods &&
        coupon.endsAt > clock.now(),
    );
  }

  take(personId: string, couponId: string): OwnCoupon {
    const coupon = this.all.find(({ id }) => id === couponId);
    if (!coupon || coupon.endsAt <= clock.now()) throw new BusinessError('404', '优惠券已失效');
    if (this.takenBy(personId, coupon)) throw new BusinessError('409', '你已经领过这张优惠券啦');
    if (coupon.left === 0) throw new BusinessError('409', '来晚了，优惠券已领完');
    coupon.left--;
    const own = { id: this.ids.next(), personId, coupon, isUsed: false };
    this.taken.push(own);
    return own;
  }
}

/** What a coupon takes off an amount; both in fen. */
export function reductionBy({ kind, value, from }: Coupon, goods: number): number {
  if (goods < from) return 0;
  return kind === 'amount' ? Math.min(value, goods) : Math.round(goods * (1 - value / 10));
}

export const coupons = worldPart('coupons', ({ world, random, ids }) => {
  const all = [...world.get(shops).values()].flatMap(({ id: shopId }) =>
    Array.from({ length: random.int(1, 3) }, (_, at): Coupon => {
      const from = [3_900, 9_900, 19_900][at] as number;
      const isAmount = at !== 1 || random.chance(0.5);
      return {
        id: ids.next(),
        shopId,
        kind: isAmount ? 'amount' : 'share',
        value: isAmount ? ([300, 1_000, 2_500][at] as number) : random.pick([8.5, 8.8, 9]),
        from,
        left: random.chance(0.1) ? 0 : random.int(20, 800),
        startsAt: world.birth - 10 * 86_400_000,
        endsAt: world.birth + random.int(10, 60) * 86_400_000,
      };
    }),
  );
  return new Coupons(all, ids);
});
