/** What can be chosen of a product, and whether it can be bought at all. */
import { isVideoAddress } from '@/uikit/common/carousel/carousel-pictures';
import type { MallBuyNowDraft } from '../../shop/domain/confirmation';
import type { MallProductDetailPageData, MallProductSkuChoice } from '../../shop/domain/product';

type Product = MallProductDetailPageData;

const OFF_SALE = 0;

export const isOnSale = ({ status }: Pick<Product, 'status'>) => status !== OFF_SALE;

const hasPurchasableStock = ({ skuChoices, totalStocks }: Pick<Product, 'skuChoices' | 'totalStocks'>) =>
  skuChoices.length > 0 ? skuChoices.some(({ stock }) => stock > 0) : totalStocks >= 1;

export const canPurchase = (product: Product) => isOnSale(product) && hasPurchasableStock(product);

/** There are as many of the chosen variant. */
export const isInStock = (
  { skuChoices }: Pick<Product, 'skuChoices'>,
  { skuId, quantity }: Pick<MallBuyNowDraft, 'skuId' | 'quantity'>,
) => (skuChoices.find((sku) => sku.skuId === skuId)?.stock ?? 0) >= quantity;

/** For cards and for sharing; empty when there are only films. */
export const productPreviewImageUrl = ({ galleryUrls }: Pick<Product, 'galleryUrls'>) =>
  galleryUrls.find((url) => !isVideoAddress(url)) ?? '';

/** The same product with another variant chosen; as it is when it has no such variant. */
export function withSkuSelection<P extends Product>(product: P, skuId: string): P {
  const choice = product.skuChoices.find((choice) => choice.skuId === skuId);
  return choice
    ? { ...product, selectedSkuId: skuId, selectedSkuLabel: choice.label, price: choice.price }
    : product;
}

/** Its variants can be told by their dimensions (colour, size), so each is chosen by itself. */
export const hasSpecMatrix = ({
  specDimensions,
  skuChoices,
}: Pick<Product, 'specDimensions' | 'skuChoices'>) =>
  specDimensions.length > 0 &&
  skuChoices.some(({ specValues }) => specDimensions.every(({ name }) => specValues[name]));

type Chosen = MallProductSkuChoice['specValues'];

/** Some variant that is there has these values, whatever its others are. */
export const isSpecInStock = ({ specDimensions, skuChoices }: Product, chosen: Chosen) =>
  skuChoices.some(
    ({ stock, specValues }) =>
      stock > 0 && specDimensions.every(({ name }) => !chosen[name] || specValues[name] === chosen[name]),
  );

/** The variant that is there and has exactly these values, one for each dimension. */
export const skuOfSpecs = ({ specDimensions, skuChoices }: Product, chosen: Chosen) =>
  skuChoices.find(
    ({ stock, specValues }) =>
      stock > 0 && specDimensions.every(({ name }) => chosen[name] && specValues[name] === chosen[name]),
  ) ?? null;
