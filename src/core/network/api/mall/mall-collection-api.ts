import { isJsonObject } from '../../../json/json-object';
import { jsonParseBool } from '../../../json/json-readers';
import { int, many, record } from '../../../json/record';
import { type ApiOf, get, post } from '../endpoint';
import { MallProductListItemDto } from './mall-product-list-item-dto';
import type { MallProductPageResult } from './prods-api';

export interface MallCollectionPageResult extends MallProductPageResult {
  readonly prodIds: readonly string[];
}

const groups = many(record({ products: many(MallProductListItemDto) }));

/** The user's favourite products. */
export const mallCollectionRows = {
  collectionProds: get('/p/user/collection/prods', {
    query: ({ current, size = 20 }: { current: number; size?: number }) => ({ current, size }),
    read: (data): MallCollectionPageResult => {
      const page = isJsonObject(data) ? data : {};
      const products = groups(page.records)[0]?.products ?? [];
      return {
        current: Math.max(int(page.current), 1),
        pages: Math.max(int(page.pages), 0),
        prodIds: products.map(({ prodId }) => prodId),
        products,
      };
    },
  }),
  /** Answers whether the product is a favourite now. */
  addOrCancel: post('/p/user/collection/addOrCancel', {
    sameWhenAskedAgain: true,
    body: ({ prodId }: { prodId: string }) => prodId,
    read: (data) => jsonParseBool(data),
    empty: () => false,
  }),
};

export type MallCollectionApi = ApiOf<typeof mallCollectionRows>;
