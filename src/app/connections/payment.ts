/*
 * Fetches the code that syncs the shown diamond balance when a sync is asked for; the caller's
 * promise settles after both the fetch and the sync.
 */
import { fetchSurely } from '@/core/async/fetch-surely';
import { type Override, override } from '@/core/state/container';
import { displayedDiamondBalanceSyncProvider } from '@/shared/providers/displayed-diamond-balance';

export const connections: readonly Override[] = [
  override(displayedDiamondBalanceSyncProvider, ({ container }) => async (snapshots) => {
    const code = await fetchSurely(() => import('@/shared/asset/diamond-balance'));
    await code.syncDisplayedDiamondBalance(container, snapshots);
  }),
];
