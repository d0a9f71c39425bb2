import type { PartnerInfoDto } from '@/core/network/api/anchor/partner-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provideAsync, provideAsyncFamily, type Ref } from '@/core/state/provider';
import { incomeAccount, ownBalanceProvider } from '@/shared/asset/own-balance';
import { type AnchorAuth, liveAnchorAuthCheckerProvider } from '@/shared/ports/live';
import type { MineWithdrawQualification } from '../domain/withdraw-qualification';
import { incomeRepositoryProvider } from './income-repository';

const own = { of: 'account' } as const;
/** Long enough for a page to open with what the way there has asked for. */
const ON_THE_WAY_MS = 5000;

/** Read anew when the network is back: nothing on their pages and sheets asks for them again. */
const againWithNetwork = (ref: Ref) => void ref.watch(networkReachabilityRecoveryProvider);

/** Whoever leads to a withdrawal reads it anew. */
export const withdrawQualificationProvider = provideAsync<MineWithdrawQualification>(
  'withdrawQualificationProvider',
  (ref) => ref.handle(incomeRepositoryProvider).getWithdrawQualification(),
  { ...own, grace: ON_THE_WAY_MS },
);

export const anchorAuthStatusProvider = provideAsync<AnchorAuth>(
  'anchorAuthStatusProvider',
  (ref) => {
    againWithNetwork(ref);
    return ref.handle(liveAnchorAuthCheckerProvider).checkAuthStatus();
  },
  own,
);

/** Null for somebody who is no partner. Read again when something was booked to the account. */
export const partnerInfoProvider = provideAsync<PartnerInfoDto | null>(
  'partnerInfoProvider',
  (ref) => {
    againWithNetwork(ref);
    ref.watch(ownBalanceProvider(incomeAccount('PARTNER_WALLET')), (balance) => balance?.snapshot ?? null);
    return ref.handle(incomeRepositoryProvider).getPartnerInfo();
  },
  own,
);

/** Diamonds for a yuan of income. Each sheet reads it anew. */
export const cashToDiamondRateProvider = provideAsync<number>('cashToDiamondRateProvider', (ref) => {
  againWithNetwork(ref);
  return ref.handle(incomeRepositoryProvider).queryAssetRate();
});

/** How many diamonds whole yuan of income would give; null for none. */
export const exchangePreviewProvider = provideAsyncFamily<
  { readonly userId: string | null; readonly cashAmount: number },
  number | null
>('exchangePreviewProvider', async (ref, { userId, cashAmount }) => {
  againWithNetwork(ref);
  if (userId === null || cashAmount < 1) return null;
  const preview = await ref.handle(incomeRepositoryProvider).previewAssetExchange({ userId, cashAmount });
  return preview && Math.floor(preview.toAmount);
});
