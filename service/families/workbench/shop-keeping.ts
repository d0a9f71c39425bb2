/*
 * Runs one named chore of the shops over many orders at once, from taking payments to settling
 * refunds and invoices. The endpoint looks the chore up by the name in the path and hands it the
 * orders of the buyer with the given mobile number, or all orders if no account has that number.
 * The chore itself then picks what is in the right state and passes over the rest.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Family, post } from '../../endpoint';
import { type Invoice, invoices } from '../../world/mall/invoices';
import { carriers, type Order, orders } from '../../world/mall/orders';
import { refunds } from '../../world/mall/refunds';
import { mallPayable, payBack } from '../../world/money/payables';
import { accounts } from '../../world/people/accounts';
import type { World } from '../../world/world';

/** What all shops can do at once about whatever waits for them: all of it, or what one buyer has ordered. */
const chores: Record<string, (world: World, wanted: readonly Order[]) => void> = {
  /** Stands in for the payment of whoever has no payment app at hand. */
  'take-payments': (world, wanted) => {
    for (const order of wanted) if (order.status === 'unpaid') mallPayable(world, order).pay(null);
  },
  /** So that somebody can watch an order expire. */
  'hurry-payments': (_, wanted) => {
    // Fifteen seconds from now, whether the earlier limit was nearer or further away.
    for (const order of wanted) if (order.status === 'unpaid') order.payBefore = clock.now() + 15_000;
  },
  'send-parcels': (world, wanted) => {
    for (const order of wanted) if (order.status === 'paid') world.get(orders).send(order, carrierFor(order));
  },
  /** Of orders with several things in them; the rest waits for the next parcel. */
  'send-first-parcels': (world, wanted) => {
    for (const order of wanted) {
      const unsent = world.get(orders).unsent(order);
      // With a single thing unsent there would be no rest to wait for, so such an order is left to
      // `send-parcels`.
      if (order.status === 'paid' && unsent.length > 1)
        world.get(orders).send(order, carrierFor(order), clock.now(), unsent.slice(0, 1));
    }
  },
  /** Each parcel to the next stop on its way. */
  'move-parcels': (_, wanted) => {
    const now = clock.now();
    for (const parcel of wanted.flatMap(({ parcels }) => parcels)) {
      // Stops are times, and the first one still ahead is moved to now: at 50, stops of 10, 80 and
      // 120 become 10, 50 and 120. For a parcel with no stop ahead, findIndex gives -1, which
      // matches no stop, and nothing changes.
      const next = parcel.stops.findIndex((at) => at > now);
      parcel.stops = parcel.stops.map((at, stop) => (stop === next ? now : at));
    }
  },
  'grant-refunds': (world, wanted) => {
    for (const refund of openRefunds(world, wanted)) {
      world.get(refunds).grant(refund);
      // Money and goods go back only for a refund that `grant` has brought to `paid`.
      if (refund.status !== 'paid') continue;
      payBack(world, refund.order, refund.amount);
      world.get(orders).takeBack(refund.order, world.get(refunds).goodsBack(refund));
    }
  },
  'refuse-refunds': (world, wanted) => {
    for (const refund of openRefunds(world, wanted)) world.get(refunds).refuse(refund);
  },
  'issue-invoices': issueInvoices('picture'),
  'issue-pdf-invoices': issueInvoices('pdf'),
  'refuse-invoices': (world, wanted) => {
    for (const invoice of waitingInvoices(world, wanted)) invoice.state = 3;
  },
};

/**
 * The same order with as many parcels gets the same carrier, and each further parcel the next one
 * in the list. A number ending in 0123 gives 12; with five carriers that is index 2 for the first
 * parcel and 3 for the second.
 */
const carrierFor = ({ number, parcels }: Order) =>
  carriers[(Number(number.slice(-4, -1)) + parcels.length) % carriers.length] ?? carriers[0];

const openRefunds = (world: World, wanted: readonly Order[]) =>
  world
    .get(refunds)
    .open()
    .filter(({ order }) => wanted.includes(order));

/**
 * Invoices know their order by number only, whereas refunds hold the order itself and are matched
 * above by identity.
 */
const waitingInvoices = (world: World, wanted: readonly Order[]) =>
  world
    .get(invoices)
    .waiting()
    .filter(({ orderNumber }) => wanted.some(({ number }) => number === orderNumber));

/**
 * Has to stay a function declaration: `chores` calls it while the module is still loading, before
 * this place is reached.
 */
function issueInvoices(fileKind: Invoice['fileKind']) {
  return (world: World, wanted: readonly Order[]) => {
    for (const invoice of waitingInvoices(world, wanted))
      Object.assign(invoice, { state: 2, issuedAt: clock.now(), fileKind });
  };
}

export const shopKeeping: Family = {
  endpoints: [
    post('/dev/shops/:chore', 'anybody', ({ world, path, body }) => {
      const chore = chores[path.chore];
      if (!chore) throw new BusinessError('404', `Shops can ${Object.keys(chores).join(', ')}`, 404);
      const buyer = world.get(accounts).withMobile(body.string('mobile'));
      const all = world.get(orders).everything();
      chore(world, buyer ? all.filter(({ buyerId }) => buyerId === buyer.personId) : all);
    }),
  ],
};
