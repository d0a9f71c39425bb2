/**
 * What is asked about, and where it is to go: cards that travel as JSON texts, in a message or in the address of the
 * chat's page. They may come from other apps, which call some fields otherwise and leave others out.
 */
import { encodeJson, objectIn } from '@/core/json/json-codec';
import {
  filled,
  from,
  intOr,
  type RecordOf,
  type RecordReader,
  real,
  record,
  text,
  trimmed,
} from '@/core/json/record';
import type { CustomerServiceOrderCard } from '@/features/mall/orders/domain/order-card-payload';

export const CustomerServiceProductCard = record({
  prodId: trimmed,
  /** The chosen variant. */
  skuId: filled,
  prodName: from(['prodName', 'title'], trimmed),
  pic: from(['pic', 'coverPic'], trimmed),
  /** The variant in words. */
  properties: from(['properties', 'spec'], trimmed),
  prodCount: from(['prodCount', 'totalCount'], intOr(1)),
  /** Of one, in yuan. */
  price: from(['price', 'actualTotal'], real),
});
export type CustomerServiceProductCard = RecordOf<typeof CustomerServiceProductCard>;

const OrderCard: RecordReader<CustomerServiceOrderCard> = record({
  orderNumber: trimmed,
  actualTotal: real,
  totalCount: from(['totalCount', 'prodCount'], intOr(1)),
  unitPrice: from(['unitPrice', 'price'], real),
  coverPic: from(['coverPic', 'pic'], trimmed),
  title: from(['title', 'prodName'], trimmed),
});

export const CustomerServiceAddressCard = record({
  receiver: from(['receiver', 'userName'], trimmed),
  mobile: from(['mobile', 'userMobile'], trimmed),
  province: text,
  city: text,
  area: text,
  addr: from(['addr', 'address'], trimmed),
});
export type CustomerServiceAddressCard = RecordOf<typeof CustomerServiceAddressCard>;

/** Null for a text that is no object. */
function cardIn<T>(reader: RecordReader<T>, payload: string | undefined): T | null {
  const json = objectIn(payload);
  return json && reader.fromJson(json);
}

/** As it came in a message, with whatever is missing. */
export const readProductCard = (payload: string) => cardIn(CustomerServiceProductCard, payload);
export const readOrderCard = (payload: string) => cardIn(OrderCard, payload);

/** Null unless it can be asked about. */
export function productToAskAbout(payload: string | undefined): CustomerServiceProductCard | null {
  const card = cardIn(CustomerServiceProductCard, payload);
  return card?.prodId && card.prodName ? card : null;
}

export function orderToAskAbout(payload: string | undefined): CustomerServiceOrderCard | null {
  const card = cardIn(OrderCard, payload);
  return card?.orderNumber ? card : null;
}

/** Null for one that no parcel would find. */
export function readAddressCard(payload: string): CustomerServiceAddressCard | null {
  const card = cardIn(CustomerServiceAddressCard, payload);
  return card?.receiver && card.mobile && card.addr ? card : null;
}

export const productPayload = ({ skuId, ...card }: CustomerServiceProductCard): string =>
  encodeJson({ ...card, ...(skuId && { skuId }) });

export const displayReceiver = ({ receiver, mobile }: CustomerServiceAddressCard): string =>
  `${receiver} ${mobile}`.trim();

export const fullRegion = ({ province, city, area }: CustomerServiceAddressCard): string =>
  `${province} ${city} ${area}`.trim();

export const fullAddressLine = ({ province, city, area, addr }: CustomerServiceAddressCard): string =>
  (province + city + area + addr).trim();
