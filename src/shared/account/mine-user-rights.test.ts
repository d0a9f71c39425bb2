/*
 * Lets the first reading of the rights fail and the second succeed, with the network's recovery as
 * the only thing that sets off the second.
 */
import { expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { Log } from '@/core/log/log';
import { userApiProvider } from '@/core/network/api/user/user-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { currentUserProfileProvider } from './current-user';
import { mineUserRightsProvider } from './mine-user-rights';

it('rights that couldn’t be read are there once the network is back', async () => {
  vi.spyOn(Log, 'e').mockImplementation(() => {});
  const getUserRight = vi
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue({ isPartner: true });
  // An empty profile is enough to count as signed in, and an answer without isAuthor doesn't have
  // the user's record read again.
  const container = new Container({
    overrides: [
      override(currentUserProfileProvider, () => ({}) as never),
      override(userApiProvider, () => ({ getUserRight }) as never),
    ],
  });
  expect(container.read(mineUserRightsProvider).isPartner).toBe(false);
  // Lets the failure be handled to its end. While a reading is still marked as running, the
  // recovery's refresh would return without asking.
  await sleep(0);
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await sleep(0);
  expect(container.read(mineUserRightsProvider).isPartner).toBe(true);
  vi.restoreAllMocks();
});
