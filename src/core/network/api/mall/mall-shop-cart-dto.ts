import { flag, flagOr, id, int, many, one, type RecordOf, real, record, text } from '../../../json/record';

/** A line of the cart. One with a parent and a combination is sold only together with that parent. */
export const MallShopCartItemDto = record({
  basketId: id,
  prodId: text,
  skuId: text,
  prodName: text,
  skuName: text,
  properties: text,
  pic: text,
  price: real,
  comboPrice: real,
  prodCount: int,
  isChecked: int,
  discountId: id,
  comboId: id,
  parentBasketId: id,
  stationId: id,
  deliveryModeVO: one(record({ hasCityDelivery: flag })),
  isDelivery: flagOr(true),
  actualStock: int,
  prodDisabled: flag,
});
export type MallShopCartItemDto = RecordOf<typeof MallShopCartItemDto>;

export const MallShopCartDto = record({
  shopId: text,
  shopName: text,
  /** The lines in groups that share a discount. */
  shopCartItemDiscounts: many(
    record({
      /** The whole group can't be brought to the user's address. */
      unDelivery: flag,
      shopCartItems: many(MallShopCartItemDto),
    }),
  ),
  stationSearchVO: one(record({ sameCityDelivery: flag })),
});
export type MallShopCartDto = RecordOf<typeof MallShopCartDto>;

/** The cart with what its checked lines cost. */
export const MallShopCartWithAmountDto = record({
  finalMoney: real,
  totalReduceMoney: real,
  shopCarts: many(MallShopCartDto),
});
export type MallShopCartWithAmountDto = RecordOf<typeof MallShopCartWithAmountDto>;

/** What one shop no longer sells of the things in the cart. */
export const MallShopCartExpiryItemDto = record({
  trdShopCartItemDtoList: many(
    record({ basketId: id, prodId: text, prodName: text, skuName: text, pic: text, properties: text }),
  ),
});
export type MallShopCartExpiryItemDto = RecordOf<typeof MallShopCartExpiryItemDto>;
