/** Answered by `features/mall/connections.ts`. */
import type { Passed } from '../routes/passed-records';
import { callsPort } from './port';

/** Asks for an order as the lists show it. */
export type ReadOrderSummary = (orderId: string) => Promise<Passed<'MallOrderSummary'> | undefined>;
export const readOrderSummaryProvider = callsPort<ReadOrderSummary>(
  'readOrderSummaryProvider',
  async () => undefined,
);
