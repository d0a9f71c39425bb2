import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Family, post } from '../../endpoint';
import { invoices } from '../../world/mall/invoices';
import { carriers, orders } from '../../world/mall/orders';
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
    for (const [at, order] of world.get(orders).everything().entries())
      if (order.status === 'paid')
        world.get(orders).send(order, carriers[at % carriers.length] ?? carriers[0]);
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
  'issue-invoices': (world) => {
    for (const invoice of world.get(invoices).waiting())
      Object.assign(invoice, { state: 2, issuedAt: clock.now() });
  },
};

export const shopKeeping: Family = {
  endpoints: [
    post('/dev/shops/:chore', 'anybody', ({ world, path }) => {
      const chore = chores[path.chore];
      if (!chore) throw new BusinessError('404', `Shops can ${Object.keys(chores).join(', ')}`, 404);
      chore(world);
    }),
  ],
};
