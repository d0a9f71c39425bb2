import type { MallProductDetailPageData, MallProductSkuChoice } from '@/features/mall/shop/domain/product';
import type { CustomerServiceProductCard } from './message-cards';

/** 红色；L, 红色,L and 红色/L are the same. */
const normalized = (words: string) => words.replace(/\s+/g, '').replace(/[；;，,]/g, '/');

/**
 * The variant that a card names, by its id or in words, else the one that the product's page chooses. One that is sold
 * out gives way to the first that isn't; null when all are.
 */
export function variantToBuy(
  { skuChoices, selectedSkuId }: Pick<MallProductDetailPageData, 'skuChoices' | 'selectedSkuId'>,
  { skuId, properties }: Pick<CustomerServiceProductCard, 'skuId' | 'properties'>,
): MallProductSkuChoice | null {
  const words = normalized(properties);
  const wanted =
    skuChoices.find((one) => one.skuId === skuId) ??
    skuChoices.find(({ label }) => words !== '' && normalized(label) === words) ??
    skuChoices.find((one) => one.skuId === selectedSkuId) ??
    skuChoices[0];
  return [wanted, ...skuChoices].find((one) => one !== undefined && one.stock > 0) ?? null;
}
