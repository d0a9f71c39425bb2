import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provideAsyncFamily } from '@/core/state/provider';
import type { MallRefundSummary } from '../../shop/domain/refund';
import { openRefundListsProvider } from './refund-list';
import { refundRepositoryProvider } from './refund-repository';

/** One refund, by its number: one reading for all who show it, of which its card in the lists hears, too. */
export const mallRefundDetailProvider = provideAsyncFamily(
  'mallRefundDetailProvider',
  async (ref, refundSn: string): Promise<MallRefundSummary> => {
    // Read anew when the network is back: nobody knows what has become of it meanwhile.
    ref.watch(networkReachabilityRecoveryProvider);
    const refund = await ref.container.read(refundRepositoryProvider).loadRefundDetail(refundSn);
    if (ref.isCurrent) for (const list of ref.container.read(openRefundListsProvider)) list.take(refund);
    return refund;
  },
  { of: 'account' },
);
