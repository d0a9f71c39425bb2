import type { AppAssetAccountTypeCode, AssetCode } from '@/core/network/api/asset/asset-account-type-code';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { ServiceCalls } from '@/core/network/service-calls';
import type { Container } from '@/core/state/container';
import { provideFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import {
  type AssetBalanceSnapshot,
  type AssetBalanceState,
  assetBalanceControllerProvider,
  balanceIn,
} from './asset-balance-controller';

/** One of the accounts of whoever is signed in. */
export interface OwnAccount {
  readonly accountTypeCode: AppAssetAccountTypeCode;
  readonly assetCode: AssetCode;
}

export const diamondWallet: OwnAccount = { accountTypeCode: 'WALLET', assetCode: 'DIAMOND' };

/** Where somebody's cash comes in: as an anchor, a partner or the chief of a clan. */
export type IncomeAccountType = Exclude<AppAssetAccountTypeCode, 'WALLET'>;
export const incomeAccount = (accountTypeCode: IncomeAccountType): OwnAccount => ({
  accountTypeCode,
  assetCode: 'CASH',
});

/** What the account holds, as far as it is known; null for a guest, and until somebody has asked. */
export const ownBalanceProvider = provideFamily<OwnAccount, AssetBalanceState | null>(
  'ownBalanceProvider',
  (ref, account) => {
    const userId = ref.watch(currentUserIdProvider);
    return ref.watch(assetBalanceControllerProvider, (balances) =>
      userId === null ? null : balanceIn(balances, { userId, ...account }),
    );
  },
);

/**
 * Asks the service what the account holds, for every screen that shows it. Null for a guest, who has none. Nobody is told
 * of a failure: the screens show it.
 */
export async function refreshOwnBalance(
  container: Container,
  account: OwnAccount,
): Promise<AssetBalanceSnapshot | null> {
  // A state that is being built may ask, and nothing can be written until that is done.
  await Promise.resolve();
  const userId = container.read(currentUserIdProvider);
  if (userId === null) return null;
  const key = { userId, ...account };
  const balances = container.handle(assetBalanceControllerProvider);
  // An answer that is on its way already may be from before the change that is asked about.
  balances.markStale(key);
  const { snapshot } = await balances.refresh(key, async () => {
    const said = await new ServiceCalls(container).make({ name: '查询余额' }, () =>
      container.read(assetWalletApiProvider).getBalanceDetail(account),
    );
    return {
      ...key,
      availableAmount: said.availableBalance ?? said.totalBalance,
      frozenAmount: said.frozenBalance ?? 0,
      totalAmount: said.totalBalance,
      totalIncome: said.totalIncome,
      transactionLogId: null,
      serverTime: null,
    };
  });
  return snapshot;
}

/** What a screen says of an account: "…" until the service has answered, "—" when it couldn't. Never 0 for unknown. */
export function balanceText(balance: AssetBalanceState | null, write: (amount: number) => string): string {
  if (balance?.snapshot) return write(balance.snapshot.availableAmount);
  return balance && !balance.isRefreshing ? '—' : '…';
}
