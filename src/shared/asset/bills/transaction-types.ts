import { provideAsync } from '@/core/state/provider';
import { sysRepositoryProvider } from '../../sys/sys-repository-impl';

/** A kind of bill, as the service's operators name it. 0 stands for all. */
export interface MineWalletTransactionTypeOption {
  readonly code: number;
  readonly label: string;
}

/** Empty when they can't be had: then there is nothing to filter by. The next page asks again. */
export const mineWalletTransactionTypeDictProvider = provideAsync<readonly MineWalletTransactionTypeOption[]>(
  'mineWalletTransactionTypeDictProvider',
  async (ref) => {
    const items = await ref.handle(sysRepositoryProvider).listEnabledDictItems('asset_app_transaction_type');
    return items
      .filter(({ code, label }) => /^\s*-?\d+\s*$/.test(code) && label.trim())
      .map(({ code, label }) => ({ code: Number(code), label: label.trim() }));
  },
);
