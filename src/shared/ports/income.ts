/** Answered by `features/income/connections.ts`. */
import type { ComponentType } from 'react';
import { callsPort } from './port';

/** The income pages that no location leads to. */
export interface TransactionDetailPages {
  readonly clanChief: () => Promise<ComponentType>;
  /** Of the account PARTNER_WALLET. */
  readonly partner: () => Promise<ComponentType>;
}
export const transactionDetailPagesProvider = callsPort<TransactionDetailPages>(
  'transactionDetailPagesProvider',
);
