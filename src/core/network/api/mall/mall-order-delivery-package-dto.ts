import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { int, many, type RecordOf, record, text, trimmed } from '../../../json/record';

const NUMBER_KEYS = [
  'dvyFlowId',
  'expressNo',
  'deliveryNo',
  'trackingNo',
  'trackingNumber',
  'waybillNo',
  'logisticsNo',
  'logisticsNumber',
];

const MallOrderDeliveryInfoDto = record({
  companyName: text,
  state: int,
  /** One of the codes that say where a parcel is. */
  status: int,
  traces: many(record({ acceptTime: text, acceptStation: text })),
});

export type MallOrderDeliveryInfoDto = RecordOf<typeof MallOrderDeliveryInfoDto> & {
  /** The tracking number. */
  readonly flowId: string;
};

/** One parcel of an order; without a delivery nobody has fetched it yet. */
export const MallOrderDeliveryPackageDto = record({
  deliveryType: int,
  createTime: text,
  deliveryDto: (value, json) => readMallOrderDelivery(value, json),
});
export type MallOrderDeliveryPackageDto = RecordOf<typeof MallOrderDeliveryPackageDto>;

/** `parcel` is what the delivery came in, where the tracking number may stand, too. */
export function readMallOrderDelivery(value: unknown, parcel?: JsonObject): MallOrderDeliveryInfoDto | null {
  if (!isJsonObject(value)) return null;
  return { ...MallOrderDeliveryInfoDto.fromJson(value), flowId: trackingNumberIn(parcel ?? value, value) };
}

/** Some carriers' numbers are missing, and the order's own stands in their place. */
function trackingNumberIn(parcel: JsonObject, delivery: JsonObject): string {
  const numbers = [parcel, delivery].flatMap((json) => NUMBER_KEYS.map((key) => trimmed(json[key])));
  return numbers.find((number) => number !== '' && number !== trimmed(parcel.orderNumber)) ?? '';
}
