/*
 * Gives the home page its own form of a mall product. `onSale` filters and renames what the
 * service sends, the record reads the same form back from the device, and `cardOfProduct` turns it
 * into what a card shows.
 */
import { filled, int, intOr, type RecordOf, real, realOrNull, record, trimmed } from '@/core/json/record';
import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import type { MallProductCardData } from '@/shared/mall/shared-mall-product-card';

/** A product as the home page shows it, and keeps it. Prices are in yuan. */
export const HomeHotProduct = record({
  id: trimmed,
  pic: trimmed,
  name: trimmed,
  brief: filled,
  price: real,
  oriPrice: realOrNull,
  memberPrice: realOrNull,
  soldNum: int,
  status: intOr(1),
});
/**
 * Derived from the record of the same name, so a field added there is in the type too.
 */
export type HomeHotProduct = RecordOf<typeof HomeHotProduct>;

export interface HomeHotSalesResult {
  readonly products: readonly HomeHotProduct[];
  readonly current: number;
  readonly pages: number;
}

const OFF_SALE = 0;

/** What isn't on sale isn't shown. */
export function onSale(products: readonly MallProductListItemDto[]): readonly HomeHotProduct[] {
  // Only status 0 is left out; other values pass. `prodId` and `prodName` become `id` and `name`,
  // the names under which the record reads a stored product.
  return products
    .filter(({ status }) => status !== OFF_SALE)
    .map(({ prodId, prodName, ...product }) => ({ ...product, id: prodId, name: prodName }));
}

export const cardOfProduct = (product: HomeHotProduct): MallProductCardData => ({
  id: product.id,
  imageUrl: product.pic,
  title: product.name,
  fallbackTitle: product.brief,
  price: product.price,
  soldCount: product.soldNum,
});
