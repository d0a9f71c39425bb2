import type { AssetBalanceSnapshotDto } from '@/core/network/api/asset-balance-snapshot-dto';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';

type Sync = (snapshots: readonly AssetBalanceSnapshotDto[]) => Promise<unknown>;

/** Connected in `app/connections/payment.ts`, so that the code comes with the first balance. */
export const displayedDiamondBalanceSyncProvider = provide<Sync>(
  'displayedDiamondBalanceSyncProvider',
  () => async () => null,
  { keep: 'app' },
);

/**
 * Brings the diamond balance that is shown everywhere up to date, after a change that came from here or elsewhere. What
 * the service has said of the balances in its reply saves asking for them.
 */
export function syncDisplayedDiamondBalanceAfterMutation(
  container: Container,
  snapshots: readonly AssetBalanceSnapshotDto[] = [],
): Promise<unknown> {
  return container.read(displayedDiamondBalanceSyncProvider)(snapshots);
}
