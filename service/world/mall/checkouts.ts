import { BusinessError } from '../../business-error';
import { type World, worldPart } from '../world';
import type { Address } from './addresses';
import { type Coupon, type OwnCoupon, reductionBy } from './coupons';
import { type OrderLine, orderLineOf, orders } from './orders';
import type { Product, Sku } from './products';
import { type Shop, shops } from './shops';

/** Something to buy: from the cart, or straight from its page; then there is no line in the cart. */
export interface Wanted {
  cartLineId: string | null;
  product: Product;
  sku: Sku;
  count: number;
}

/** All in fen. */
interface Totals {
  reduction: number;
  freight: number;
  /** What the freight would be for a smaller order. */
  freeFreight: number;
  total: number;
}

/** What one shop asks for what is wanted of it. */
export interface ShopCheckout extends Totals {
  shop: Shop;
  lines: readonly (Omit<OrderLine, 'id'> & Pick<Wanted, 'cartLineId'>)[];
  goods: number;
  coupon: OwnCoupon | null;
}

/** What somebody has been asked for, and what has become of it. */
interface Checkout {
  parts: readonly ShopCheckout[];
  /** Where it would go, as that was called then. */
  address: Address | null;
  /** Of the orders that were made of it; empty while its buyer hasn't said yes. */
  orderNumbers: string;
}

/** The last checkout under each identifier of each buyer. One that has made orders makes no others. */
export const checkouts = worldPart('checkouts', () => new Map<string, Checkout>());

/** Prices what is wanted, shop by shop. Fails when there isn't enough of something. */
export function priced(
  world: World,
  wanted: readonly Wanted[],
  couponFor: (shopId: string, goods: number) => OwnCoupon | null,
): ShopCheckout[] {
  if (wanted.length === 0) throw new BusinessError('400', '没有可以结算的商品');
  // Orders whose time to pay is over give back what they held.
  world.get(orders).everything();
  for (const { product, sku, count } of wanted) {
    if (!product.onSale) throw new BusinessError('409', `「${product.name}」已下架`);
    if (count < 1 || count > sku.stock) throw new BusinessError('409', `「${product.name}」库存不足`);
  }
  return [...new Set(wanted.map(({ product }) => product.shopId))].map((shopId) => {
    const shop = world.get(shops).get(shopId) as Shop;
    const lines = wanted
      .filter(({ product }) => product.shopId === shopId)
      .map(({ cartLineId, product, sku, count }) => ({ ...orderLineOf(product, sku, count), cartLineId }));
    const goods = lines.reduce((sum, { paid }) => sum + paid, 0);
    const coupon = couponFor(shopId, goods);
    const totals = totalsOf(shop, goods, coupon?.coupon ?? null);
    return { shop, coupon, goods, ...totals, lines: reduced(lines, goods, totals.reduction) };
  });
}

/** What is taken off an amount, what comes on top, and what is left to pay. */
export function totalsOf(shop: Shop, goods: number, coupon: Coupon | null): Totals {
  const deal = shop.deal && goods >= shop.deal.from ? shop.deal.off : 0;
  const reduction = Math.min(deal + (coupon ? reductionBy(coupon, goods) : 0), goods);
  const freight = goods >= shop.freeFrom ? 0 : shop.freight;
  return { reduction, freight, freeFreight: shop.freight - freight, total: goods - reduction + freight };
}

/** Spreads a reduction over the lines by what they cost; nothing is lost to rounding. */
function reduced<Line extends { paid: number }>(
  lines: readonly Line[],
  goods: number,
  reduction: number,
): Line[] {
  let costBefore = 0;
  let takenBefore = 0;
  return lines.map((line) => {
    costBefore += line.paid;
    const taken = Math.round((reduction * costBefore) / goods);
    const paid = line.paid - (taken - takenBefore);
    takenBefore = taken;
    return { ...line, paid };
  });
}
