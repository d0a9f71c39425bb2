import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import { type AssetBalanceSnapshot, assetBalanceControllerProvider } from './asset-balance-controller';
import { diamondWallet, ownBalanceProvider, refreshOwnBalance } from './own-balance';

/** The diamonds that the user can spend, as far as they are known; 0 for a guest. Every screen shows these. */
export const displayedDiamondBalanceProvider = provide<number>(
  'displayedDiamondBalanceProvider',
  (ref) => ref.watch(ownBalanceProvider(diamondWallet))?.snapshot?.availableAmount ?? 0,
  { keep: 'app' },
);

/** False until the service has said how many there are: those shown are 0 then. */
export function isDiamondBalanceKnown(container: Container): boolean {
  const isGuest = container.read(currentUserIdProvider) === null;
  return isGuest || Boolean(container.read(ownBalanceProvider(diamondWallet))?.snapshot);
}

/** Asks the service for the diamonds, and answers how many there are. A guest has none, and nobody is asked. */
export async function refreshDiamondBalance(container: Container): Promise<number> {
  return (await refreshOwnBalance(container, diamondWallet))?.availableAmount ?? 0;
}

/**
 * Brings the diamonds that are shown everywhere up to date, after a change that came from here or elsewhere. What the
 * service has said of the balances in its reply saves asking for them.
 */
export async function syncDisplayedDiamondBalanceAfterMutation(
  container: Container,
  snapshots: readonly AssetBalanceSnapshot[] = [],
): Promise<void> {
  container.handle(assetBalanceControllerProvider).applyServerSnapshots(snapshots);
  const userId = container.read(currentUserIdProvider);
  const isTold = snapshots.some(
    (told) =>
      told.userId === userId &&
      told.assetCode === diamondWallet.assetCode &&
      told.accountTypeCode === diamondWallet.accountTypeCode,
  );
  if (!isTold) await refreshDiamondBalance(container);
}
