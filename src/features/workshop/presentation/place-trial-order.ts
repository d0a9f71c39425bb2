/*
 * Walks through the best-selling products in the order given and orders the first that can be had,
 * returning the order's number and amount. The delivery address is settled once, before the
 * search, and serves for each attempt.
 */
import { clock } from '@/core/async/clock';
import { asJsonObject } from '@/core/json/json-object';
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import type { Container } from '@/core/state/container';

export interface TrialOrder {
  readonly number: string;
  /** In yuan. */
  readonly amount: number;
}

/** Buys one piece of something that sells well, as the mall would; only its payment is left to do. */
export async function placeTrialOrder(container: Container): Promise<TrialOrder> {
  const { prods, address, order } = container.read(mallApiProvider);
  const [home] = (await address.list({ isDefaultFirst: true })) ?? [];
  const addrId = new JsonObjectReader(asJsonObject(home)).string('addrId');
  const { products } = await prods.getHotSalesPage({ current: 1, size: 20 });
  for (const { prodId } of products) {
    const product = await prods.getProdInfo({ prodId });
    // Unknown stock counts as none, so such a variant is passed over.
    const sku = product?.skuList.find(({ stocks }) => (stocks ?? 0) > 0);
    if (!product || !sku) continue;
    const uuid = `workshop-${clock.now()}`;
    const item = { prodId, skuId: sku.skuId, shopId: product.shopId, prodCount: 1 };
    // Confirm comes first because submit names no item: only the shared uuid and address tie the
    // two together.
    const confirmed = await order.confirm({ uuid, addrId, orderItem: item });
    const submitted = await order.submit({ uuid, addrId });
    // Without a confirmation or an order number the next product is tried, whereas a call that
    // throws ends the whole search.
    if (confirmed && submitted?.orderNumbers)
      return { number: submitted.orderNumbers, amount: confirmed.actualTotal };
  }
  throw new Error('现在没有可以买的商品');
}
