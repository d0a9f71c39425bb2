import { int, many, type RecordOf, real, record, text } from '../../../json/record';

const MallOrderLineDto = record({
  prodId: text,
  prodName: text,
  pic: text,
  /** 颜色:红;尺码:L */
  properties: text,
  skuName: text,
  prodCount: int,
  price: real,
  /** 0 until it is reviewed. */
  commSts: int,
  returnMoneySts: int,
});

/** An order as lists show it. The codes are those of `MallOrderDetailDto`. */
export const MallOrderSummaryDto = record({
  orderNumber: text,
  shopId: text,
  status: int,
  orderType: int,
  refundStatus: int,
  returnMoneySts: int,
  /** How many of its pieces have been sent. */
  deliveryCount: int,
  productNums: int,
  comboCount: int,
  actualTotal: real,
  orderInvoiceId: text,
  /** Until when it can be paid. */
  endTime: text,
  orderItemDtos: many(MallOrderLineDto),
});
export type MallOrderSummaryDto = RecordOf<typeof MallOrderSummaryDto>;

export const MallOrderPageDto = record({
  records: many(MallOrderSummaryDto),
  current: int,
  pages: int,
  total: int,
});
export type MallOrderPageDto = RecordOf<typeof MallOrderPageDto>;

/** The orders to pay together, and until when. */
export const MallOrderPayInfoDto = record({ orderNumbers: text, endTime: text });
export type MallOrderPayInfoDto = RecordOf<typeof MallOrderPayInfoDto>;
