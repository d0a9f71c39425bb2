import { fetchSurely } from '@/core/async/fetch-surely';
import { Log } from '@/core/log/log';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import type { PageStack } from '@/router/page-stack';
import { imServiceProvider } from '@/shared/im/im-service';
import { onReturn } from '../start/run-services';

/** The user may have paid or been paid on another phone, while the app was in the back, or while the line was gone. */
export function start({ container }: PageStack): void {
  container.read(imServiceProvider).addCommandListener('asset_balance', async ({ cmd, param }) => {
    if (cmd !== 'assetBalanceChanged') return;
    const code = await fetchSurely(() => import('@/shared/asset/hear-changed-balances'));
    code.hearChangedBalances(container, param);
  });

  const readAgain = async () => {
    try {
      const code = await fetchSurely(() => import('@/shared/asset/diamond-balance'));
      await code.syncDisplayedDiamondBalanceAfterMutation(container);
    } catch (error) {
      Log.e('[DiamondBalance] not up to date after the return', error);
    }
  };
  onReturn(container, readAgain);
  container.listen(networkReachabilityRecoveryProvider, () => void readAgain());
}
