import { fetchSurely } from '@/core/async/fetch-surely';
import { Log } from '@/core/log/log';
import type { PageStack } from '@/router/page-stack';
import { onReturn } from '../start/run-services';

/** The user may have paid or been paid while the app was in the back. */
export function start({ container }: PageStack): void {
  onReturn(container, async () => {
    try {
      const code = await fetchSurely(() => import('@/shared/asset/diamond-balance'));
      await code.syncDisplayedDiamondBalanceAfterMutation(container);
    } catch (error) {
      Log.e('[DiamondBalance] not up to date after the return', error);
    }
  });
}
