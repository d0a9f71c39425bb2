import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Happenings, happenings } from '../happenings';
import type { Ids } from '../ids';
import { people } from '../people/people';
import { worldPart } from '../world';
import { type Address, addresses } from './addresses';
import type { OwnCoupon } from './coupons';
import { type Product, products, propertiesOf, type Sku, skuNameOf } from './products';
import { shops } from './shops';

/** The codes that the app knows. */
export const orderStatus = { unpaid: 1, paid: 2, sent: 3, received: 5, cancelled: 6 } as const;
export type OrderStatus = keyof typeof orderStatus;

/** What was bought, as it was then. */
export interface OrderLine {
  id: string;
  productId: string;
  skuId: string;
  name: string;
  picture: string;
  skuName: string;
  properties: string;
  count: number;
  /** Of one piece, and of all after every reduction; in fen. */
  price: number;
  paid: number;
}

export function orderLineOf(product: Product, sku: Sku, count: number): Omit<OrderLine, 'id'> {
  return {
    productId: product.id,
    skuId: sku.id,
    name: product.name,
    picture: product.pictures[0] ?? '',
    skuName: skuNameOf(sku),
    properties: propertiesOf(sku),
    count,
    price: sku.price,
    paid: sku.price * count,
  };
}

export interface Order {
  id: string;
  number: string;
  buyerId: string;
  shopId: string;
  status: OrderStatus;
  address: Address;
  lines: readonly OrderLine[];
  /** In fen. The total is what the buyer pays: the lines and the freight. */
  reduction: number;
  freight: number;
  total: number;
  /** Whose amount is in the reduction. */
  coupon: OwnCoupon | null;
  remarks: string;
  createdAt: number;
  payBefore: number;
  paidAt: number | null;
  /** When its first parcel left. */
  sentAt: number | null;
  endedAt: number | null;
  /** One, or two when the shop hadn't everything at hand. */
  parcels: readonly Parcel[];
  /** The buyer doesn't want to see it any more. */
  isDeleted: boolean;
}

export interface Parcel {
  id: string;
  carrier: string;
  number: string;
  lines: readonly OrderLine[];
  /** When it was or will be fetched, sorted, and carried to the door. */
  stops: readonly number[];
}

const TIME_TO_PAY = 30 * 60_000;
const HOUR = 3_600_000;
const STOPS = [0, 4 * HOUR, 20 * HOUR];

/** What people buy. An order takes its goods and its coupon at once; one that isn't paid in time gives them back. */
export class Orders {
  private readonly all = new Map<string, Order>();

  /** Lines whose goods the shop has again, by id. */
  private readonly returned = new Set<string>();

  constructor(
    private readonly ids: Ids,
    private readonly putBack: (line: OrderLine) => void,
    private readonly happenings: Happenings,
  ) {}

  /** The newest first. */
  of(buyerId: string): readonly Order[] {
    return this.everything()
      .filter((order) => order.buyerId === buyerId && !order.isDeleted)
      .sort((a, b) => b.createdAt - a.createdAt);
  }

  find(buyerId: string, number: string): Order {
    const order = this.of(buyerId).find((order) => order.number === number);
    if (!order) throw new BusinessError('404', '订单不存在');
    return order;
  }

  everything(): readonly Order[] {
    for (const order of this.all.values())
      if (order.status === 'unpaid' && order.payBefore <= clock.now()) this.cancel(order);
    return [...this.all.values()];
  }

  /** Whoever calls has made sure that there is enough of everything. */
  place(
    order: Pick<Order, 'buyerId' | 'shopId' | 'address' | 'reduction' | 'freight' | 'coupon' | 'remarks'> & {
      lines: readonly Omit<OrderLine, 'id'>[];
    },
    createdAt = clock.now(),
  ): Order {
    const placed: Order = {
      ...order,
      id: this.ids.next(),
      number: this.ids.next(),
      lines: order.lines.map((line) => ({ ...line, id: this.ids.next() })),
      total: order.lines.reduce((sum, { paid }) => sum + paid, order.freight),
      status: 'unpaid',
      createdAt,
      payBefore: createdAt + TIME_TO_PAY,
      paidAt: null,
      sentAt: null,
      endedAt: null,
      parcels: [],
      isDeleted: false,
    };
    this.all.set(placed.number, placed);
    return placed;
  }

  pay(order: Order, at = clock.now()): void {
    expectStatus(order, 'unpaid');
    Object.assign(order, { status: 'paid', paidAt: at });
  }

  /** Sends these lines, or all that haven't left yet. The order counts as sent once nothing is left. */
  send(order: Order, carrier: string, at = clock.now(), lines = this.unsent(order)): void {
    expectStatus(order, 'paid');
    const number = `MV${order.number.slice(-12)}${order.parcels.length || ''}`;
    const stops = STOPS.map((ms) => at + ms);
    const parcel = { id: this.ids.next(), carrier, number, lines, stops };
    Object.assign(order, { sentAt: order.sentAt ?? at, parcels: [...order.parcels, parcel] });
    if (this.unsent(order).length === 0) order.status = 'sent';
    this.happenings.tell('parcelSent', { order, parcel });
  }

  /** What the shop still has to send: neither on its way nor given up. */
  unsent({ lines, parcels }: Order): readonly OrderLine[] {
    const isSent = (line: OrderLine) => parcels.some((parcel) => parcel.lines.includes(line));
    return lines.filter((line) => !isSent(line) && !this.returned.has(line.id));
  }

  receive(order: Order, at = clock.now()): void {
    expectStatus(order, 'sent');
    Object.assign(order, { status: 'received', endedAt: at });
  }

  /** Goods that come back, or never left, are for sale again. An order ends with the last of them. */
  takeBack(order: Order, lines: readonly OrderLine[]): void {
    for (const line of lines) {
      this.putBack(line);
      this.returned.add(line.id);
    }
    if (order.status === 'received' || this.unsent(order).length > 0) return;
    if (order.lines.some(({ id }) => !this.returned.has(id))) order.status = 'sent';
    else Object.assign(order, { status: 'cancelled', endedAt: clock.now() });
  }

  cancel(order: Order): void {
    expectStatus(order, 'unpaid');
    for (const line of order.lines) this.putBack(line);
    if (order.coupon) order.coupon.isUsed = false;
    Object.assign(order, { status: 'cancelled', endedAt: Math.min(clock.now(), order.payBefore) });
  }
}

function expectStatus(order: Order, status: OrderStatus): void {
  if (order.status !== status) throw new BusinessError('409', '订单状态已变化，请刷新后再试');
}

export const carriers = ['云雀速运', '晨光快递', '山海物流', '青鸟快运', '小蜗牛同城'] as const;

/** Everybody has bought something before, and most of it has arrived. */
export const orders = worldPart('orders', ({ world, random, ids }) => {
  const putBack = ({ productId, skuId, count }: OrderLine) => {
    const sku = world
      .get(products)
      .get(productId)
      ?.skus.find(({ id }) => id === skuId);
    if (sku) sku.stock += count;
  };
  const all = new Orders(ids, putBack, world.get(happenings));
  const offers = [...world.get(products).values()].sort((a, b) => b.sold - a.sold);
  // What sells well was bought here, too.
  const popular = () => offers[Math.floor(offers.length * random.next() ** 1.8)] as Product;

  for (const buyerId of world.get(people).keys()) {
    const [address] = world.get(addresses).of(buyerId);
    for (let count = random.int(4, 14); count > 0 && address; count--) {
      const first = popular();
      const shop = world.get(shops).get(first.shopId);
      const others = offers.filter((offer) => offer.shopId === shop?.id && offer !== first);
      const more = others.length > 0 && random.chance(0.3) ? [random.pick(others)] : [];
      const lines = [first, ...more].map((product) =>
        orderLineOf(product, random.pick(product.skus), random.pick([1, 1, 1, 2])),
      );
      const goods = lines.reduce((sum, { paid }) => sum + paid, 0);
      const freight = goods >= (shop?.freeFrom ?? 0) ? 0 : (shop?.freight ?? 0);
      const age = random.int(1, 24 * 120) * HOUR;
      const at = world.birth - age;
      const order = all.place(
        { buyerId, shopId: first.shopId, address, lines, reduction: 0, freight, coupon: null, remarks: '' },
        at,
      );
      if (random.chance(0.05)) {
        Object.assign(order, { status: 'cancelled', endedAt: order.payBefore });
        continue;
      }
      all.pay(order, at + random.int(1, 25) * 60_000);
      if (age > 20 * HOUR) all.send(order, random.pick(carriers), at + random.int(3, 20) * HOUR);
      if (age > 150 * HOUR) all.receive(order, at + random.int(60, 149) * HOUR);
    }
  }
  return all;
});
