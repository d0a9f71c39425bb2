/** Answered by `features/mall/connections.ts`. */
import type { Passed } from '../routes/passed-records';
import { callsPort, valuePort } from './port';

/** Asks for an order as the lists show it. */
export type ReadOrderSummary = (orderId: string) => Promise<Passed<'MallOrderSummary'> | undefined>;
export const readOrderSummaryProvider = callsPort<ReadOrderSummary>(
  'readOrderSummaryProvider',
  async () => undefined,
);

/** How many different things are in the cart; 0 until that is known. */
export const mallCartBadgeCountProvider = valuePort<number>('mallCartBadgeCountProvider', 0);

/** Has the cart read again, and with it its count. */
export const invalidateMallCartSummaryProvider = callsPort<() => Promise<void>>(
  'invalidateMallCartSummaryProvider',
  async () => {},
);
