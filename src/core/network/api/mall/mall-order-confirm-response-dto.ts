import { isJsonObject } from '../../../json/json-object';
import {
  flag,
  from,
  id,
  int,
  intOrNull,
  many,
  one,
  type RecordOf,
  real,
  realOrNull,
  record,
  text,
  textOrNull,
} from '../../../json/record';

export const MallOrderConfirmCouponDto = record({
  couponId: text,
  shopId: id,
  shopName: text,
  stationId: id,
  /** 1 and 3 take an amount off, 2 a part. */
  couponType: int,
  cashCondition: real,
  reduceAmount: realOrNull,
  couponDiscount: realOrNull,
  startTime: text,
  endTime: text,
  suitableProdType: int,
  canUse: flag,
  couponUserId: textOrNull,
  validTimeType: int,
  validDays: intOrNull,
});
export type MallOrderConfirmCouponDto = RecordOf<typeof MallOrderConfirmCouponDto>;

export const MallOrderConfirmShopCartItemDto = record({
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
  comboId: id,
  stationId: id,
  deliveryAmount: realOrNull,
});
export type MallOrderConfirmShopCartItemDto = RecordOf<typeof MallOrderConfirmShopCartItemDto>;

export const MallOrderConfirmInvoiceDto = record({
  /** 1 electronic, 2 none. */
  invoiceType: int,
  shopId: text,
  stationId: id,
  /** 1 a company's, 2 a person's. */
  headerType: int,
  headerName: text,
  taxCode: from(['taxCode', 'invoiceTaxNumber'], text),
  invoiceContext: int,
});
export type MallOrderConfirmInvoiceDto = RecordOf<typeof MallOrderConfirmInvoiceDto>;

const lines = many(MallOrderConfirmShopCartItemDto);

export const MallOrderConfirmShopCartOrderDto = record({
  shopId: text,
  stationId: (value, { stationSearchVO }) =>
    id((isJsonObject(stationSearchVO) ? stationSearchVO.stationId : null) ?? value),
  actualTotal: real,
  freeTransFee: real,
  transFee: real,
  remarks: text,
  shopCartItems: lines,
  shopCartItemDiscounts: many(record({ shopCartItems: lines })),
  coupons: many(MallOrderConfirmCouponDto),
  invoiceDataFrom: one(MallOrderConfirmInvoiceDto),
});
export type MallOrderConfirmShopCartOrderDto = RecordOf<typeof MallOrderConfirmShopCartOrderDto>;

/** What an order would cost, shop by shop, before it is made. */
export const MallOrderConfirmResponseDto = record({
  actualTotal: real,
  total: real,
  totalCount: int,
  freeTransFee: real,
  shopFreeTransFee: real,
  totalTransFee: real,
  orderShopReduce: real,
  shopMemberAmount: real,
  mold: int,
  shopCartOrders: many(MallOrderConfirmShopCartOrderDto),
  platformCoupons: one(record({ canUseLength: int, canUseCoupons: many(MallOrderConfirmCouponDto) })),
  coupons: many(MallOrderConfirmCouponDto),
  orderInvoiceList: many(MallOrderConfirmInvoiceDto),
});
export type MallOrderConfirmResponseDto = RecordOf<typeof MallOrderConfirmResponseDto>;

/** The new orders' numbers, joined by commas. A duplicate error of 1 says that they had been made before. */
export const MallOrderSubmitResponseDto = record({ orderNumbers: text, duplicateError: intOrNull });
export type MallOrderSubmitResponseDto = RecordOf<typeof MallOrderSubmitResponseDto>;
