import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provideAsync } from '@/core/state/provider';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { personalReview, type Review } from '../../domain/review';

export interface CertificationCenter {
  readonly personal: Review;
  readonly anchor: Review;
  readonly settlement: Review;
}

/** How all applications of the user stand. Read anew after each visit to one of them. */
export const certificationCenterControllerProvider = provideAsync<CertificationCenter>(
  'certificationCenterControllerProvider',
  async (ref) => {
    // What couldn't be read looks as if it had never been applied for.
    ref.watch(networkReachabilityRecoveryProvider);
    const certification = ref.handle(certificationRepositoryProvider);
    const [personal, anchor, settlement] = await Promise.all([
      certification.getPersonalReview(),
      certification.getAnchorReview(),
      certification.getSettlementReview(),
    ]);
    return { personal: personalReview(personal, anchor), anchor, settlement };
  },
  { of: 'account' },
);
