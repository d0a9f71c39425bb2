/*
 * Reads after-sales cases, one by one or as a page, from JSON that names the same thing in several
 * ways. Most fields are read from their own key; the contacts, the lines and the return shipment
 * are put together by the functions at the end, which get the whole case or the shipment object.
 * Where these find nothing to show they give null, or an empty list for the lines, so a screen
 * needn't tell an empty object from a missing one.
 */
import { isJsonObject, type JsonObject } from '../../../json/json-object';
import {
  commaList,
  flag,
  from,
  id,
  int,
  many,
  one,
  type RecordOf,
  real,
  record,
  text,
} from '../../../json/record';
import { readMallOrderDelivery } from './mall-order-delivery-package-dto';

/**
 * The order counts: linesIn takes the first of these lists that has a line in it.
 */
const LINE_KEYS = ['orderItems', 'orderItemDtos', 'items', 'orderItemList', 'refundOrderItems'];

const MallRefundLineDto = record({
  prodId: text,
  prodName: text,
  pic: text,
  // '红;L' becomes '红 / L'. The variant's name steps in when properties is missing or empty.
  specText: (_, { properties, skuName }) => (text(properties) || text(skuName)).replaceAll(';', ' / '),
  prodCount: int,
  price: from(['price', 'actualTotal'], real),
  skuName: text,
});
type Line = RecordOf<typeof MallRefundLineDto>;

const MallRefundReturnLogisticsDto = record({
  refundDeliveryId: id,
  companyId: from(['deyId'], id),
  companyName: from(['deyName'], text),
  trackingNumber: from(['deyNu'], text),
  images: from(['imgs'], commaList),
  mobile: from(['mobile', 'senderMobile'], text),
  senderRemarks: text,
});
type ReturnLogistics = RecordOf<typeof MallRefundReturnLogisticsDto>;

interface Contact {
  readonly name: string;
  readonly mobile: string;
  readonly addr: string;
}

/** One after-sales case. Amounts are in yuan, times are texts as the service writes them. */
export const MallRefundSummaryDto = record({
  refundSn: text,
  orderNumber: text,
  orderPayTime: text,
  shopName: text,
  /** 1 money only, 2 with the goods. */
  applyType: int,
  /** 1 asked for, 2 granted, 3 goods sent, 4 goods received, 5 paid back, 6 withdrawn, 7 refused, -1 closed. */
  returnMoneySts: int,
  refundAmount: real,
  refundTimeOutType: int,
  maxRefundApplyTime: int,
  applyTime: text,
  updateTime: text,
  handelTime: text,
  shipTime: text,
  receiveTime: text,
  cancelTime: text,
  rejectTime: text,
  refundTime: text,
  sellerMsg: text,
  goodsNum: int,
  buyerReason: int,
  buyerReasonText: text,
  buyerDesc: text,
  buyerMobile: text,
  rejectMessage: text,
  orderAmount: real,
  refundScore: real,
  /** 1 the whole order, 2 one of its lines. */
  refundType: int,
  orderItemId: id,
  isCancel: flag,
  maxRefundAmount: real,
  isUsedPlatformReduce: flag,
  photoFiles: commaList,
  shopImgUrls: commaList,
  refundAccount: text,
  // The buyer is the sender of the return shipment and the shop its receiver, hence the sides.
  buyerContact: (_, json) => contactIn(json, ['buyerAddress', 'senderAddress'], 'sender'),
  returnAddress: (_, json) =>
    contactIn(json, ['returnAddress', 'refundReturnAddress', 'refundAddr'], 'receiver'),
  returnLogistics: from(['refundDelivery'], (value) => {
    // An object full of defaults would look like a shipment, so it must hold at least one real
    // value to count.
    const logistics = one(MallRefundReturnLogisticsDto)(value);
    return logistics && saysSomething(logistics) ? logistics : null;
  }),
  delivery: from(['deliveryDto'], (value) => readMallOrderDelivery(value)),
  items: (_, json) => linesIn(json),
});
export type MallRefundSummaryDto = RecordOf<typeof MallRefundSummaryDto>;

export const MallRefundPageDto = record({
  records: many(MallRefundSummaryDto),
  current: int,
  pages: int,
  total: int,
});
export type MallRefundPageDto = RecordOf<typeof MallRefundPageDto>;

/** An address of its own, or what the return shipment says of that side. Either may name its fields after the side. */
function contactIn(refund: JsonObject, keys: readonly string[], side: 'sender' | 'receiver'): Contact | null {
  // Only the first key with a value is looked at. If that value holds no contact, the next key
  // isn't tried, but the return shipment is.
  const own = keys.map((key) => refund[key]).find((value) => value != null);
  const ofSide = [`${side}Name`, `${side}Mobile`, `${side}Addr`] as const;
  // Plain names go first, then names such as senderMobile in the same object, then those in
  // refundDelivery.
  return (
    contactOf(own, 'name', 'mobile', 'addr') ??
    contactOf(own, ...ofSide) ??
    contactOf(refund.refundDelivery, ...ofSide)
  );
}

function contactOf(json: unknown, name: string, mobile: string, addr: string): Contact | null {
  if (!isJsonObject(json)) return null;
  const contact = { name: text(json[name]), mobile: text(json[mobile]), addr: text(json[addr]) };
  // One filled field is enough; the others stay empty texts.
  return contact.name || contact.mobile || contact.addr ? contact : null;
}

/**
 * The ids are taken out first because a missing one reads as '0', which has a length and would
 * always count. What remains is texts and the list of images, and length serves for both.
 */
function saysSomething({ refundDeliveryId, companyId, ...texts }: ReturnLogistics): boolean {
  return (
    refundDeliveryId !== '0' || companyId !== '0' || Object.values(texts).some((value) => value.length > 0)
  );
}

function linesIn(refund: JsonObject): readonly Line[] {
  const lists = LINE_KEYS.map((key) => many(MallRefundLineDto)(refund[key]));
  // The single orderItem is wrapped in a list so that it is read like the others; without one the
  // result is empty.
  return lists.find((lines) => lines.length > 0) ?? many(MallRefundLineDto)([refund.orderItem]);
}
