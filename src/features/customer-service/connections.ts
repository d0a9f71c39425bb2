/*
 * Answers the customer service port with a function whose module is loaded by a dynamic import.
 */
import { customerServiceEntryProvider } from '@/shared/ports/customer-service';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    customerServiceEntryProvider,
    () => import('./presentation/entry/open-customer-service-wecom-entry'),
    ({ openCustomerServiceWecomEntry }) => openCustomerServiceWecomEntry,
  ),
];
