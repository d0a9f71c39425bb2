/*
 * Shows that a network recovery makes the certification center read its three reviews again. One
 * fake function stands behind all three and answers by the flag isCut: no application while it is
 * set, verified afterwards.
 */
import { expect, it } from 'vitest';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { notApplied, reviewOf } from '../../domain/review';
import { certificationCenterControllerProvider } from './certification-center';

it('asks nobody to be verified again once the network is back', async () => {
  let isCut = true;
  const read = async () => (isCut ? notApplied : reviewOf(1));
  const container = new Container({
    overrides: [
      override(
        certificationRepositoryProvider,
        () => ({ getPersonalReview: read, getAnchorReview: read, getSettlementReview: read }) as never,
      ),
    ],
  });
  const stop = container.listen(certificationCenterControllerProvider, () => {});
  const stages = async () => {
    const { personal, anchor, settlement } = await container.future(certificationCenterControllerProvider);
    return [personal, anchor, settlement].map(({ stage }) => stage);
  };
  expect(await stages()).toEqual(['none', 'none', 'none']);
  // Changing the flag makes nothing read again by itself; the recovery does, as the provider
  // watches it. The flag has to change first, or the new read could still get the old answer.
  isCut = false;
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  expect(await stages()).toEqual(['verified', 'verified', 'verified']);
  stop();
});
