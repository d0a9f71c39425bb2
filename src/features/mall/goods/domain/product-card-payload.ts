import { encodeJson } from '@/core/json/json-codec';
import type { MallProductDetailPageData } from '../../shop/domain/product';
import { productPreviewImageUrl } from './product-choice';

/** The product as customer service gets it to see, ready to be sent. */
export const productCardPayload = (product: MallProductDetailPageData): string =>
  encodeJson({
    prodId: product.prodId,
    ...(product.selectedSkuId && { skuId: product.selectedSkuId }),
    prodName: product.prodName,
    pic: productPreviewImageUrl(product),
    properties: product.selectedSkuLabel,
    prodCount: 1,
    price: product.price,
  });
