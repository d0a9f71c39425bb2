/** Answered by `features/customer-service/connections.ts`. */
import type { ScreenContext } from '@/router/screen-context';
import { CustomerServiceRoute } from '../routes/customer-service-routes';
import { callsPort } from './port';

/** Leads to customer service outside the mall, and ends when the user has been led there or has declined. */
export const customerServiceEntryProvider = callsPort<(screen: ScreenContext) => Promise<void>>(
  'customerServiceEntryProvider',
  async (screen) => {
    await screen.push(CustomerServiceRoute.to({}));
  },
);
