import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Happenings, happenings } from '../happenings';
import type { Ids } from '../ids';
import { worldPart } from '../world';
import type { Order, OrderLine } from './orders';

/** The codes that the app knows. */
export const refundStatus = {
  asked: 1,
  granted: 2,
  returned: 3,
  arrived: 4,
  paid: 5,
  withdrawn: 6,
  refused: 7,
} as const;
export type RefundStatus = keyof typeof refundStatus;

export interface Refund {
  sn: string;
  order: Order;
  /** Null when it is about all that was left of the order. */
  line: OrderLine | null;
  lines: readonly OrderLine[];
  withGoods: boolean;
  status: RefundStatus;
  /** In fen, and the most that it may be changed to. */
  amount: number;
  most: number;
  reason: number;
  description: string;
  mobile: string;
  photos: string;
  /** When each status was reached. */
  times: Partial<Record<RefundStatus, number>>;
  shipment: ReturnShipment | null;
}

export interface ReturnShipment {
  id: string;
  carrierId: string;
  carrier: string;
  number: string;
  photos: string;
  mobile: string;
  remarks: string;
}

const TIME_FOR_REFUNDS = 15 * 86_400_000;

/** Money that buyers want back. Never more than was paid, and each thing once. */
export class Refunds {
  private readonly all: Refund[] = [];

  constructor(
    private readonly ids: Ids,
    private readonly happenings: Happenings,
  ) {}

  /** The newest first. */
  of(buyerId: string): readonly Refund[] {
    return this.all.filter(({ order }) => order.buyerId === buyerId).reverse();
  }

  find(buyerId: string, sn: string): Refund {
    const refund = this.of(buyerId).find((refund) => refund.sn === sn);
    if (!refund) throw new BusinessError('404', '售后单不存在');
    return refund;
  }

  open(): readonly Refund[] {
    return this.all.filter(({ status }) => status === 'asked' || status === 'returned');
  }

  /** Those on record; one that was refused stays there until the buyer withdraws it. */
  ofOrder(order: Order): readonly Refund[] {
    return this.all.filter((refund) => refund.order === order && refund.status !== 'withdrawn');
  }

  ofLine(order: Order, line: OrderLine): Refund | null {
    return this.ofOrder(order).find(({ lines }) => lines.includes(line)) ?? null;
  }

  /** Of what the shop keeps the goods or has them back, once it has paid: not of what was only made cheaper. */
  goodsBack({ order, lines, withGoods, amount, most }: Refund): readonly OrderLine[] {
    const isSent = (line: OrderLine) => order.parcels.some((parcel) => parcel.lines.includes(line));
    return lines.filter((line) => withGoods || (amount === most && !isSent(line)));
  }

  /** What can still be asked back of an order, or of one of its lines. The freight of what isn't sent goes with the last. */
  refundable(order: Order, line: OrderLine | null): number {
    const { status, endedAt, total, freight, parcels } = order;
    const isTooLate = status === 'received' && (endedAt ?? 0) + TIME_FOR_REFUNDS < clock.now();
    if (status === 'unpaid' || status === 'cancelled' || isTooLate) return 0;
    const free = this.free(order);
    const wanted = line ? free.filter((one) => one === line) : free;
    const paid = wanted.reduce((sum, line) => sum + line.paid, 0);
    const isLast = wanted.length > 0 && wanted.length === free.length;
    // Another may have taken the freight along, and its buyer have withdrawn those before it.
    const left = this.ofOrder(order).reduce((sum, { most }) => sum - most, total);
    return Math.min(paid + (isLast && parcels.length === 0 ? freight : 0), left);
  }

  ask(wanted: Omit<Refund, 'sn' | 'status' | 'lines' | 'most' | 'times' | 'shipment'>): Refund {
    const most = this.refundable(wanted.order, wanted.line);
    if (most === 0) throw new BusinessError('409', '当前订单暂不可申请售后');
    this.checkAmount(wanted.amount, most);
    const now = clock.now();
    const refund: Refund = {
      ...wanted,
      // Buyers ask for the price of a line. What else is theirs comes by itself.
      amount: wanted.amount === wanted.line?.paid ? most : wanted.amount,
      most,
      lines: wanted.line ? [wanted.line] : this.free(wanted.order),
      sn: this.ids.next(),
      status: 'asked',
      times: { asked: now },
      shipment: null,
    };
    this.all.push(refund);
    return refund;
  }

  changeAmount(refund: Refund, amount: number): void {
    expectStatus(refund, 'asked');
    this.checkAmount(amount, refund.most);
    refund.amount = amount;
  }

  ship(refund: Refund, shipment: Omit<ReturnShipment, 'id'>): void {
    expectStatus(refund, 'granted', 'returned');
    refund.shipment = { ...shipment, id: refund.shipment?.id ?? this.ids.next() };
    reach(refund, 'returned');
  }

  withdraw(refund: Refund): void {
    expectStatus(refund, 'asked', 'granted', 'refused');
    reach(refund, 'withdrawn');
  }

  /** The shop says yes, or has the goods back: the next thing happens. */
  grant(refund: Refund): void {
    expectStatus(refund, 'asked', 'returned');
    if (refund.status === 'asked') reach(refund, 'granted');
    else reach(refund, 'arrived');
    if (refund.status !== 'arrived' && refund.withGoods) return;
    reach(refund, 'paid');
    this.happenings.tell('refundEnded', refund);
  }

  refuse(refund: Refund): void {
    expectStatus(refund, 'asked', 'returned');
    reach(refund, 'refused');
    this.happenings.tell('refundEnded', refund);
  }

  /** What nobody has asked to be paid back for. */
  private free(order: Order): readonly OrderLine[] {
    return order.lines.filter((line) => !this.ofLine(order, line));
  }

  private checkAmount(amount: number, most: number): void {
    if (!Number.isSafeInteger(amount) || amount <= 0) throw new BusinessError('400', '退款金额不正确');
    if (amount > most) throw new BusinessError('409', '退款金额不能超过可退上限');
  }
}

function reach(refund: Refund, status: RefundStatus): void {
  refund.status = status;
  refund.times[status] = clock.now();
}

function expectStatus({ status }: Refund, ...expected: RefundStatus[]): void {
  if (!expected.includes(status)) throw new BusinessError('409', '售后状态已变化，请刷新后再试');
}

export const refunds = worldPart('refunds', ({ world, ids }) => new Refunds(ids, world.get(happenings)));
