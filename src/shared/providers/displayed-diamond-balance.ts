import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';

/** Reads the balance afresh. The wallet answers it with an override in `app/connections/`; until it does, none is shown. */
export const displayedDiamondBalanceSyncProvider = provide<() => Promise<unknown>>(
  'displayedDiamondBalanceSyncProvider',
  () => async () => null,
  { keep: 'app' },
);

/** Brings the diamond balance that is shown everywhere up to date, after a change that came from here or elsewhere. */
export function syncDisplayedDiamondBalanceAfterMutation(container: Container): Promise<unknown> {
  return container.read(displayedDiamondBalanceSyncProvider)();
}
