import { type AssetWalletApi, assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import {
  type AssetBalanceSnapshot,
  type AssetBalanceState,
  assetBalanceControllerProvider,
  balanceIn,
} from './asset-balance-controller';
import { AppAssetKeys } from './asset-key';

const diamondsIn = (balance: AssetBalanceState | null) => balance?.snapshot?.availableAmount ?? 0;

/** The diamonds that the user can spend, as far as they are known; 0 for a guest. Every screen shows these. */
export const displayedDiamondBalanceProvider = provide<number>(
  'displayedDiamondBalanceProvider',
  (ref) => {
    const userId = ref.watch(currentUserIdProvider);
    return ref.watch(assetBalanceControllerProvider, (balances) =>
      userId === null ? 0 : diamondsIn(balanceIn(balances, AppAssetKeys.walletDiamond(userId))),
    );
  },
  { keep: 'app' },
);

/** False until the service has said how many there are: those shown are 0 then. */
export function isDiamondBalanceKnown(container: Container): boolean {
  const userId = container.read(currentUserIdProvider);
  if (userId === null) return true;
  const balances = container.read(assetBalanceControllerProvider);
  return Boolean(balanceIn(balances, AppAssetKeys.walletDiamond(userId))?.snapshot);
}

/** Asks the service for the diamonds, and answers how many there are. A guest has none, and nobody is asked. */
export async function refreshDiamondBalance(container: Container): Promise<number> {
  // A state that is being built may ask, and nothing can be written until that is done.
  await Promise.resolve();
  const userId = container.read(currentUserIdProvider);
  if (userId === null) return 0;
  const key = AppAssetKeys.walletDiamond(userId);
  const load = () => loadDiamonds(container.read(assetWalletApiProvider), userId);
  const balances = container.handle(assetBalanceControllerProvider);
  // An answer that is on its way already may be from before the change that is asked about.
  balances.markStale(key);
  return diamondsIn(await balances.refresh(key, load));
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
  const own = AppAssetKeys.walletDiamond(container.read(currentUserIdProvider) ?? '');
  const isTold = snapshots.some(
    ({ userId, assetCode, accountTypeCode }) =>
      userId === own.userId && assetCode === own.assetCode && accountTypeCode === own.accountTypeCode,
  );
  if (!isTold) await refreshDiamondBalance(container);
}

async function loadDiamonds(api: AssetWalletApi, userId: string): Promise<AssetBalanceSnapshot> {
  const key = AppAssetKeys.walletDiamond(userId);
  const balance = await api.getBalanceDetail({ assetCode: 'DIAMOND', accountTypeCode: 'WALLET' });
  return {
    ...key,
    availableAmount: balance.availableBalance ?? balance.totalBalance,
    frozenAmount: balance.frozenBalance ?? 0,
    totalAmount: balance.totalBalance,
    transactionLogId: null,
    serverTime: null,
  };
}
