import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Family, post } from '../../endpoint';
import { type Invoice, invoices } from '../../world/mall/invoices';
import { carriers, type Order, orders } from '../../world/mall/orders';
import { refunds } from '../../world/mall/refunds';
import { mallPayable, payBack } from '../../world/money/payables';
import type { World } from '../../world/world';

/** What all shops can do at once about whatever waits for them. */
const chores: Record<string, (world: World) => void> = {
  /** Stands in for the payment of whoever has no payment app at hand. */
  'take-payments': (world) => {
    for (const order of world.get(orders).everything())
      if (order.status === 'unpaid') mallPayable(world, order).pay(null);
  },
  'send-parcels': (world) => {
    for (const order of toSend(world)) world.get(orders).send(order, carrierFor(order));
  },
  /** Of orders with several things in them; the rest waits for the next parcel. */
  'send-first-parcels': (world) => {
    for (const order of toSend(world)) {
      const unsent = world.get(orders).unsent(order);
      if (unsent.length > 1)
        world.get(orders).send(order, carrierFor(order), clock.now(), unsent.slice(0, 1));
    }
  },
  /** Each parcel to the next stop on its way. */
  'move-parcels': (world) => {
    const now = clock.now();
    for (const { parcels } of world.get(orders).everything())
      for (const parcel of parcels) {
        const next = parcel.stops.findIndex((at) => at > now);
        parcel.stops = parcel.stops.map((at, stop) => (stop === next ? now : at));
      }
  },
  'grant-refunds': (world) => {
    for (const refund of world.get(refunds).open()) {
      world.get(refunds).grant(refund);
      if (refund.status !== 'paid') continue;
      payBack(world, refund.order, refund.amount);
      world.get(orders).takeBack(refund.order, world.get(refunds).goodsBack(refund));
    }
  },
  'refuse-refunds': (world) => {
    for (const refund of world.get(refunds).open()) world.get(refunds).refuse(refund);
  },
  'issue-invoices': issueInvoices('picture'),
  'issue-pdf-invoices': issueInvoices('pdf'),
  'refuse-invoices': (world) => {
    for (const invoice of world.get(invoices).waiting()) invoice.state = 3;
  },
};

const toSend = (world: World) =>
  world
    .get(orders)
    .everything()
    .filter(({ status }) => status === 'paid');

const carrierFor = ({ number, parcels }: Order) =>
  carriers[(Number(number.slice(-4, -1)) + parcels.length) % carriers.length] ?? carriers[0];

function issueInvoices(fileKind: Invoice['fileKind']) {
  return (world: World) => {
    for (const invoice of world.get(invoices).waiting())
      Object.assign(invoice, { state: 2, issuedAt: clock.now(), fileKind });
  };
}

export const shopKeeping: Family = {
  endpoints: [
    post('/dev/shops/:chore', 'anybody', ({ world, path }) => {
      const chore = chores[path.chore];
      if (!chore) throw new BusinessError('404', `Shops can ${Object.keys(chores).join(', ')}`, 404);
      chore(world);
    }),
  ],
};
