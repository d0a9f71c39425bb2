import { Log } from '@/core/log/log';
import type { PageStack } from '@/router/page-stack';
import { syncDisplayedDiamondBalanceAfterMutation } from '@/shared/providers/displayed-diamond-balance';
import { onReturn } from '../run-services';

/** The user may have paid or been paid while the app was in the back. */
export function start({ container }: PageStack): void {
  onReturn(container, () => {
    syncDisplayedDiamondBalanceAfterMutation(container).catch((error) =>
      Log.e('[DiamondBalance] not up to date after the return', error),
    );
  });
}
