/** The cards of a chat: what each kind shows and carries, and what a tap on it opens. */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import {
  filled,
  from,
  intOrNull,
  type RecordOf,
  type RecordReader,
  realOrNull,
  record,
  trimmed,
} from '@/core/json/record';

/**
 * Null means that the JSON lacks something the record can't do without.
 */
type Read<T> = (json: JsonObject) => T | null;

/** A record that is worth nothing without these fields. */
const needing =
  <T extends object>(reader: RecordReader<T>, ...needed: (keyof T)[]): Read<T> =>
  (json) => {
    // Both null and the empty string count as missing, but 0 doesn't: a map at latitude 0 and
    // longitude 0 still opens. Without any needed names every record passes.
    const found = reader.fromJson(json);
    return needed.every((key) => found[key] !== null && found[key] !== '') ? found : null;
  };

export const ImProductCardData = record({
  prodId: trimmed,
  skuId: filled,
  prodCount: intOrNull,
  price: realOrNull,
  orderNumber: filled,
});
export type ImProductCardData = RecordOf<typeof ImProductCardData>;

/**
 * `encode` writes the data back under the names of these properties, whichever name it was read
 * from.
 */
export const ImOrderCardData = record({
  orderNumber: trimmed,
  status: intOrNull,
  actualTotal: realOrNull,
  totalCount: intOrNull,
  unitPrice: from(['unitPrice', 'price'], realOrNull),
  shopName: filled,
  scene: filled,
});
export type ImOrderCardData = RecordOf<typeof ImOrderCardData>;

/**
 * No field is needed here, so an address card is kept even when all of them are null.
 */
export const ImAddressCardData = record({
  addrId: from(['addrId', 'addressId'], intOrNull),
  receiver: from(['receiver', 'userName'], filled),
  mobile: from(['mobile', 'userMobile'], filled),
  province: filled,
  provinceId: intOrNull,
  city: filled,
  cityId: intOrNull,
  area: filled,
  areaId: intOrNull,
  addr: from(['addr', 'address'], filled),
  commonAddr: from(['commonAddr', 'isDefault'], intOrNull),
  lat: from(['lat', 'latitude'], filled),
  lng: from(['lng', 'longitude'], filled),
});
export type ImAddressCardData = RecordOf<typeof ImAddressCardData>;

export const ImRefundCardData = record({
  refundSn: from(['refundSn', 'refundId'], trimmed),
  orderNumber: filled,
  shopName: filled,
  applyType: intOrNull,
  returnMoneySts: intOrNull,
  refundAmount: realOrNull,
  prodCount: intOrNull,
  price: realOrNull,
  goodsNum: intOrNull,
  scene: filled,
});
export type ImRefundCardData = RecordOf<typeof ImRefundCardData>;

/**
 * The keys are the values that `cardType` may have, and `ImProtocolCard` is derived from them: a
 * new entry widens the type and lets `readCard` accept that kind. A card for "after_sale" carries
 * the same data as a refund and needs a `refundSn` too.
 */
const cardData = {
  product: needing(ImProductCardData, 'prodId'),
  order: needing(ImOrderCardData, 'orderNumber'),
  address: needing(ImAddressCardData),
  refund: needing(ImRefundCardData, 'refundSn'),
  after_sale: needing(ImRefundCardData, 'refundSn'),
};

/**
 * For actions that carry nothing. It answers with an empty record rather than null, so
 * `readAction` keeps the action.
 */
const nothing = needing(record({}));

/**
 * Works as `cardData` does, for the `type` of an action. If a needed field is missing, only that
 * action is lost, not its card.
 */
const actionPayloads = {
  open_product: needing(record({ prodId: trimmed, skuId: filled }), 'prodId'),
  open_order: needing(record({ orderNumber: trimmed }), 'orderNumber'),
  open_short_drama: nothing,
  open_address: needing(record({ addressId: from(['addressId', 'addrId'], filled) })),
  open_map: needing(record({ latitude: realOrNull, longitude: realOrNull }), 'latitude', 'longitude'),
  open_user_profile: nothing,
  open_coupon: nothing,
  open_refund: needing(record({ refundId: from(['refundId', 'refundSn'], trimmed) }), 'refundId'),
  open_after_sale: needing(record({ afterSaleId: trimmed }), 'afterSaleId'),
  open_live_room: nothing,
  open_url: needing(record({ url: trimmed }), 'url'),
};

/** One of a table's readers, with what it reads. */
type OneOf<Table, Name extends string, Value extends string> = {
  /**
   * Makes one member for each key and joins them: "product" gives `cardType: 'product'` together
   * with `data` of an `ImProductCardData`. Whoever checks the name then has the type of the value.
   */
  [Key in keyof Table]: Table[Key] extends Read<infer T>
    ? { readonly [_ in Name]: Key } & { readonly [_ in Value]: T }
    : never;
}[keyof Table];

export type ImProtocolCardAction = OneOf<typeof actionPayloads, 'type', 'payload'> & {
  readonly label: string | null;
};

const layouts = ['simple', 'media', 'profile', 'location', 'rich'] as const;

export interface ImProtocolCardDisplay {
  readonly layout: (typeof layouts)[number];
  /** Never empty. */
  readonly title: string;
  readonly subtitle: string | null;
  readonly description: string | null;
  readonly image: string | null;
  readonly badges: readonly string[];
  readonly fields: readonly { readonly label: string; readonly value: string }[];
  readonly footer: string | null;
}

export type ImProtocolCard = OneOf<typeof cardData, 'cardType', 'data'> & {
  readonly display: ImProtocolCardDisplay;
  readonly actions: readonly ImProtocolCardAction[];
};

/**
 * Looks at the table's own keys only, so a sent "toString" or "constructor" is no known kind.
 */
const isKeyOf = <Table extends object>(table: Table, key: string): key is keyof Table & string =>
  Object.hasOwn(table, key);

/** Null for a card that this app can't show. */
export function readCard(body: JsonObject): ImProtocolCard | null {
  const cardType = trimmed(body.cardType);
  // The kind has to be checked before the next line uses it to pick a reader.
  if (!isKeyOf(cardData, cardType) || !isJsonObject(body.display) || !isJsonObject(body.data)) return null;
  const [display, data] = [readDisplay(body.display), cardData[cardType](body.data)];
  // Unreadable actions drop out one by one: of three with one lacking its payload, two remain.
  const actions = listOf(body.actions).flatMap((action) => readAction(action) ?? []);
  // TypeScript can't see that `data` belongs to `cardType`. It does, because that very key chose
  // the reader. A missing display or missing data makes the whole result null.
  return display && data && ({ cardType, data, display, actions } as ImProtocolCard);
}

function readDisplay(json: JsonObject): ImProtocolCardDisplay | null {
  // The title is the only thing a display can't do without, and `encode` uses it as the card's
  // fallback.
  const title = trimmed(json.title);
  if (!title) return null;
  // The rest gives way quietly: an unknown layout becomes "simple", blank badges are dropped, and
  // so is a field without a label or without a value.
  return {
    layout: layouts.find((known) => known === trimmed(json.layout)) ?? 'simple',
    title,
    subtitle: filled(json.subtitle),
    description: filled(json.description),
    image: filled(json.image),
    badges: listOf(json.badges).map(trimmed).filter(Boolean),
    fields: listOf(json.fields)
      .filter(isJsonObject)
      .map(({ label, value }) => ({ label: trimmed(label), value: trimmed(value) }))
      .filter(({ label, value }) => label && value),
    footer: filled(json.footer),
  };
}

function readAction(json: unknown): ImProtocolCardAction | null {
  // The payload must be an object even for actions that carry nothing; `encode` writes an empty
  // one for them.
  if (!isJsonObject(json) || !isJsonObject(json.payload)) return null;
  const type = trimmed(json.type);
  // False for an unknown type, null where a needed field is missing; both end as null below.
  const payload = isKeyOf(actionPayloads, type) && actionPayloads[type](json.payload);
  return payload ? ({ type, payload, label: filled(json.label) } as ImProtocolCardAction) : null;
}

/**
 * A missing list, or something that is no list, counts as an empty one.
 */
const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);
