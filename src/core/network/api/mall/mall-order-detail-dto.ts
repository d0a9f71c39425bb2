import { isJsonObject, type JsonObject } from '../../../json/json-object';
import {
  flag,
  id,
  int,
  many,
  one,
  type RecordOf,
  real,
  realOrNull,
  record,
  text,
} from '../../../json/record';

const INVOICE_KEYS = [
  'orderInvoice',
  'orderInvoiceDto',
  'orderInvoiceInfo',
  'invoiceData',
  'invoiceDataFrom',
];

const MallOrderDetailLineDto = record({
  orderItemId: id,
  prodId: text,
  skuId: text,
  prodName: text,
  pic: text,
  properties: text,
  skuName: text,
  prodCount: int,
  price: real,
  useScore: int,
  /** What was paid for the line. */
  actualTotal: real,
  refundSn: text,
  /** 1 to 5 and 7: it is being returned or has been. */
  returnMoneySts: int,
  deliveryAmount: realOrNull,
});

const MallOrderDetailInvoiceDto = record({ headerType: int, headerName: text, invoiceContext: int });
type Invoice = RecordOf<typeof MallOrderDetailInvoiceDto>;

/** A whole order. Amounts are in yuan, times are texts as the service writes them. */
export const MallOrderDetailDto = record({
  orderId: id,
  orderNumber: text,
  shopId: text,
  shopName: text,
  stationId: id,
  stationName: text,
  dvyType: int,
  /** 1 to be paid, 2 to be sent, 3 on its way, 5 received, 6 cancelled. */
  status: int,
  orderType: int,
  orderMold: int,
  actualTotal: real,
  total: real,
  transfee: real,
  freeTransfee: real,
  remarks: text,
  createTime: text,
  payTime: text,
  dvyTime: text,
  finallyTime: text,
  orderInvoiceId: text,
  invoice: (_, json) => invoiceIn(json),
  canRefund: flag,
  canAllRefund: flag,
  canRefundAmount: real,
  refundStatus: int,
  returnMoneySts: int,
  userAddrDto: one(
    record({ receiver: text, mobile: text, province: text, city: text, area: text, addr: text }),
  ),
  orderItemDtos: many(MallOrderDetailLineDto),
});
export type MallOrderDetailDto = RecordOf<typeof MallOrderDetailDto>;

/** It may have one of several names, be the first of a list, or lie spread out in the order itself. */
function invoiceIn(order: JsonObject): Invoice | null {
  const named = INVOICE_KEYS.map((key) => order[key]).find((value) => value != null);
  const [listed] = Array.isArray(order.orderInvoiceList) ? order.orderInvoiceList : [];
  const own = [named, listed].find(isJsonObject);
  if (own) return MallOrderDetailInvoiceDto.fromJson(own);
  const spread = MallOrderDetailInvoiceDto.fromJson(order);
  return spread.headerType || spread.headerName || spread.invoiceContext ? spread : null;
}
