/*
 * Puts a carrier's status code into words and chooses which parcel of an order to show first. A
 * code is looked up by value in parcelStatus, and the key found there selects the text. The choice
 * of parcel is an index, and it is 0 for an empty list too, so a caller must still allow for no
 * parcel there.
 */
import { pick } from '@/core/l10n/pick';
import { type MallOrderDeliveryPackage, parcelStatus } from '../../shop/domain/parcel';

/**
 * Typed by the keys of parcelStatus, so a status added there without a text here fails to compile.
 */
const texts: Readonly<Record<keyof typeof parcelStatus, () => string>> = {
  noTrace: () => pick('暂无物流信息', 'No tracking info'),
  collected: () => pick('已揽收', 'Collected'),
  transit: () => pick('运输在途', 'In transit'),
  delivering: () => pick('正在派件', 'Out for delivery'),
  signed: () => pick('正常签收', 'Delivered'),
  refuseSign: () => pick('收件人拒签', 'Delivery refused'),
  returnTransit: () => pick('退回运输中', 'Returning'),
  returnSigned: () => pick('退件签收', 'Return received'),
  abnormal: () => pick('疑难异常件', 'Exception'),
  transfer: () => pick('转其他快递派送', 'Transferred to another courier'),
  customs: () => pick('清关中', 'In customs clearance'),
};

/** Where a parcel is, by the carrier's code. */
export function mallOrderLogisticsStatusText(code: number): string {
  const name = Object.entries(parcelStatus).find(([, known]) => known === code)?.[0];
  return name ? texts[name as keyof typeof texts]() : pick('已发货', 'Shipped');
}

/** Where the first parcel stands that somebody has news of, or else the first one. */
export const primaryParcelIn = (packages: readonly MallOrderDeliveryPackage[]): number =>
  Math.max(
    0,
    packages.findIndex(({ deliveryDto }) => deliveryDto && deliveryDto.traces.length > 0),
  );
