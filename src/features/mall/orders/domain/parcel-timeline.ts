/** What has happened to an order's parcel, from where it is now back to the order. */
import { maskMobile } from '@/core/format/mask-mobile';
import { pick } from '@/core/l10n/pick';
import { fullAddress, type MallOrderDetail } from '../../shop/domain/order';
import type { MallOrderDeliveryPackage } from '../../shop/domain/parcel';
import { formatLogisticsTime } from './format-logistics-time';
import { mallOrderLogisticsStatusText } from './parcel-status';

/**
 * Entries run from the top down: address, traces, then the milestones back to the order. The mark
 * goes to the first trace, or without traces to the first milestone that has a time.
 */
export interface TimelineEntry {
  readonly kind: 'address' | 'trace' | 'emptyTrace' | 'shipped' | 'paid' | 'created';
  readonly title: string;
  readonly subtitle: string;
  readonly time: string;
  /** Where it is now. */
  readonly isCurrent: boolean;
}

type Order = Pick<MallOrderDetail, 'status' | 'userAddrDto' | 'createTime' | 'payTime' | 'dvyTime'>;

/**
 * The status at which an order is paid. Above it the shop counts as having sent the goods; at it,
 * only a parcel with delivery data shows that something has gone out.
 */
const PAID = 2;
const sentByShop = () => pick('商家已发货，等待快递揽货', 'Seller has shipped, waiting for courier pickup');

export function parcelTimeline(parcel: MallOrderDeliveryPackage | null, order: Order): TimelineEntry[] {
  const { status, userAddrDto: address } = order;
  const traces = parcel?.deliveryDto?.traces ?? [];
  const entries: TimelineEntry[] = [];
  const add = (kind: TimelineEntry['kind'], title: string, rest: Partial<TimelineEntry> = {}) =>
    entries.push({ kind, title, subtitle: '', time: '', isCurrent: false, ...rest });
  // Must be called from the latest milestone to the earliest, after the traces, since the first
  // one with a time takes the mark if no entry has it yet. A milestone without a time is left out
  // and the mark passes on: if a sent order has no time of sending, paid becomes current.
  const addMilestone = (kind: TimelineEntry['kind'], time: string, title: string, subtitle = '') => {
    const isCurrent = !entries.some((entry) => entry.isCurrent);
    if (time) add(kind, title, { time, subtitle, isCurrent });
  };

  if (address) {
    // A blank name or number is dropped, so no stray space is left beside the other.
    const receiver = [address.receiver.trim(), maskMobile(address.mobile)].filter(Boolean).join(' ');
    add('address', fullAddress(address), { subtitle: receiver });
  }
  // The first trace is taken as the current one, so the traces must come newest first.
  for (const [at, { acceptStation, acceptTime }] of traces.entries())
    add('trace', acceptStation, { time: formatLogisticsTime(acceptTime), isCurrent: at === 0 });
  // This entry leaves isCurrent false, so the mark falls to the milestone below it.
  if (traces.length === 0 && status > PAID)
    add('emptyTrace', pick('暂无配送信息', 'No delivery information yet'));
  if (status > PAID || (status === PAID && parcel?.deliveryDto)) {
    // The parcel's own time comes before that of the order, and a blank one is passed over.
    const sentAt = [parcel?.createTime, order.dvyTime].find((time) => time?.trim()) ?? '';
    addMilestone('shipped', formatLogisticsTime(sentAt), sentByShop());
  }
  if (status >= PAID)
    addMilestone(
      'paid',
      formatLogisticsTime(order.payTime),
      pick('买家已支付完成，等待发货', 'Buyer has paid, waiting for shipment'),
    );
  if (status > 0)
    addMilestone(
      'created',
      formatLogisticsTime(order.createTime),
      pick('已下单', 'Order placed'),
      pick('买家提交了订单，等待系统确认', 'Buyer submitted the order, waiting for system confirmation'),
    );
  return entries;
}

/** The same in two lines, for the order's own page. */
export function parcelSummary(
  parcel: MallOrderDeliveryPackage | null,
  { status, payTime, dvyTime }: Pick<MallOrderDetail, 'status' | 'payTime' | 'dvyTime'>,
): { readonly status: string; readonly summary: string } {
  const delivery = parcel?.deliveryDto ?? null;
  // Without a delivery or without traces this is undefined, and the summary falls back to the
  // order's times.
  const [newest] = delivery?.traces ?? [];
  const news = newest ? join(newest.acceptTime, newest.acceptStation) : '';
  // At status 2 the presence of delivery data alone separates "Awaiting Shipment" from "Partially
  // Shipped".
  const isWaiting = status === PAID && !delivery;
  return {
    status: isWaiting
      ? pick('等待发货', 'Awaiting Shipment')
      : status === PAID
        ? pick('部分发货', 'Partially Shipped')
        : delivery
          ? mallOrderLogisticsStatusText(delivery.status)
          : pick('已发货', 'Shipped'),
    summary:
      news ||
      (isWaiting
        ? join(
            payTime,
            pick('商家未发货，请您耐心等待', 'The seller has not shipped yet. Please wait patiently.'),
          )
        : join(dvyTime, sentByShop())),
  };
}

/**
 * Drops whichever part is empty. If both are, the result is an empty string, which lets the
 * summary move on to its fallback.
 */
const join = (time: string, text: string) =>
  [formatLogisticsTime(time), text.trim()].filter(Boolean).join('  ');
