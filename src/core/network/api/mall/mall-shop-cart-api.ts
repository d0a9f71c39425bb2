/*
 * Describes the calls of the shopping cart as rows of path, body and reader, from which ApiOf
 * derives the type of the API. Identifiers are held as strings and become numbers only in the
 * body, through `digits` or, for the bare list of deleteItems, through BigInt, which keeps digits
 * that a JavaScript number would round off. BigInt throws on a text such as 's1', so that call
 * needs numeric ids.
 */
import { isJsonObject } from '../../../json/json-object';
import { intOrNull, many } from '../../../json/record';
import type { MadeAgain } from '../call-number';
import { type ApiOf, get, post, put, remove } from '../endpoint';
import { MallShopCartExpiryItemDto, MallShopCartWithAmountDto } from './mall-shop-cart-dto';

export interface MallShopCartItemChangeReq {
  /** "0" for a line that isn't there yet. */
  readonly basketId: string;
  readonly prodId: string;
  readonly skuId: string;
  readonly shopId: string;
  /** How many more, or fewer. */
  readonly count: number;
  readonly distributionCardNo?: string;
  readonly comboId?: string;
  readonly discountId?: string;
  readonly stationId: string;
}

export interface MallShopCartItemCheckReq {
  readonly basketId: string;
  readonly isChecked: boolean;
  readonly skuId: string;
}

export const mallShopCartRows = {
  getInfo: get('/p/shopCart/info', {
    query: () => ({ addrId: 0 }),
    // Anything but an object is read as an empty one, so callers get a cart without shops instead
    // of null.
    read: (data) => MallShopCartWithAmountDto.fromJson(isJsonObject(data) ? data : {}),
  }),
  changeItem: post('/p/shopCart/changeItem', {
    // So many more: twice that would be too many.
    happensOnce: true,
    // Fields are named one by one, so whatever else the argument carries stays out of the body.
    // Optional ones that are undefined are left out.
    body: (change: MadeAgain & MallShopCartItemChangeReq) => ({
      basketId: change.basketId,
      prodId: change.prodId,
      skuId: change.skuId,
      shopId: change.shopId,
      count: change.count,
      distributionCardNo: change.distributionCardNo,
      comboId: change.comboId,
      discountId: change.discountId,
      stationId: change.stationId,
      type: 0,
    }),
    digits: ['basketId', 'prodId', 'skuId', 'shopId', 'comboId', 'discountId', 'stationId'],
    read: intOrNull,
  }),
  getExpiryProdList: get('/p/shopCart/expiryProdList', {
    read: many(MallShopCartExpiryItemDto),
    empty: () => [],
  }),
  deleteItems: put('/p/shopCart/deleteItem', {
    // A bare list of numbers, which no name marks as such.
    body: ({ basketIds }: { basketIds: readonly string[] }) => `[${basketIds.map(BigInt).join()}]`,
  }),
  cleanExpiryProdList: remove('/p/shopCart/cleanExpiryProdList'),
  checkItems: post('/p/shopCart/checkItems', {
    // The body is the list itself, without an object around it.
    body: ({ items }: { items: readonly MallShopCartItemCheckReq[] }) => items,
    digits: ['basketId', 'skuId'],
  }),
};

export type MallShopCartApi = ApiOf<typeof mallShopCartRows>;
