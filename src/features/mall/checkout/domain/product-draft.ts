import type { MallBuyNowDraft } from '../../shop/domain/confirmation';
import type { MallProductDetailPageData, MallProductSkuChoice } from '../../shop/domain/product';

/** The wanted variant, else the page's own choice, else the first. */
export const initialSku = (
  { skuChoices, selectedSkuId }: MallProductDetailPageData,
  wanted = '',
): MallProductSkuChoice | undefined =>
  skuChoices.find(({ skuId }) => skuId === wanted) ??
  skuChoices.find(({ skuId }) => skuId === selectedSkuId) ??
  skuChoices[0];

/** As many as there are, if that is fewer. What is sold out keeps its number, and says so when it is bought. */
export const quantityOf = ({ stock }: MallProductSkuChoice, wanted: number) =>
  stock > 0 ? Math.min(stock, wanted) : wanted;

const NOTHING_TO_SEND = 1;

export const buildDefaultMallBuyNowDraft = (
  { prodId, shopId, mold }: MallProductDetailPageData,
  { skuId }: MallProductSkuChoice,
  quantity: number,
): MallBuyNowDraft => ({
  prodId,
  shopId,
  skuId,
  quantity,
  remarks: '',
  stationId: '0',
  dvyType: mold === NOTHING_TO_SEND ? 3 : 1,
});
