/*
 * Sells diamonds in fixed packages and keeps the orders for them in memory. An order starts unpaid
 * and holds the package itself, from which the recharge payable reads price and diamonds before it
 * marks the same object as paid. Lookups therefore hand out the live order, not a copy.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { worldPart } from '../world';

/** Diamonds for sale. */
export interface RechargePackage {
  id: string;
  diamonds: number;
  /** What comes on top. */
  bonus: number;
  /** In fen. */
  price: number;
}

export interface Recharge {
  id: string;
  orderNo: string;
  buyerId: string;
  package: RechargePackage;
  status: 'unpaid' | 'paid' | 'cancelled';
  createdAt: number;
}

/** Orders for diamonds. */
export class Recharges {
  private readonly all = new Map<string, Recharge>();

  constructor(
    /** In the order in which they are offered. */
    readonly packages: readonly RechargePackage[],
    private readonly ids: Ids,
  ) {}

  order(buyerId: string, packageId: string): Recharge {
    const wanted = this.packages.find(({ id }) => id === packageId);
    if (!wanted) throw new BusinessError('404', '充值档位不存在');
    const [id, orderNo] = [this.ids.next(), this.ids.next()];
    const recharge: Recharge = {
      id,
      orderNo,
      buyerId,
      package: wanted,
      status: 'unpaid',
      createdAt: clock.now(),
    };
    this.all.set(id, recharge);
    return recharge;
  }

  /** By its id, or by its number. */
  find(buyerId: string, name: string): Recharge {
    // The map is keyed by id, so a number is found only by going through the orders.
    const found = this.all.get(name) ?? [...this.all.values()].find(({ orderNo }) => orderNo === name);
    // An unknown name and somebody else's order get the same 404.
    if (found?.buyerId !== buyerId) throw new BusinessError('404', '充值订单不存在');
    return found;
  }

  everything(): readonly Recharge[] {
    return [...this.all.values()];
  }
}

/**
 * Price in fen, diamonds, bonus: the third row costs 30 yuan and brings 300 + 10 = 310 diamonds.
 */
const offers = [
  [600, 60, 0],
  [1_200, 120, 0],
  [3_000, 300, 10],
  [6_800, 680, 30],
  [12_800, 1_280, 80],
  [32_800, 3_280, 240],
  [64_800, 6_480, 600],
  [99_800, 9_980, 1_100],
  [199_800, 19_980, 2_600],
] as const;

export const recharges = worldPart('recharges', ({ ids }) => {
  const packages = offers.map(([price, diamonds, bonus]) => ({ id: ids.next(), price, diamonds, bonus }));
  return new Recharges(packages, ids);
});
