import { useCallback, useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { useContainer, useListen, useWatch } from '@/core/state/react-binding';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  type IncomeAccountType,
  incomeAccount,
  ownBalanceProvider,
  refreshOwnBalance,
} from '@/shared/asset/own-balance';

/** What an account of the user's holds, read anew with each visit and when the network is back, and the way to read it again. */
export function useIncomeBalance(from: IncomeAccountType) {
  const container = useContainer();
  const balance = useWatch(ownBalanceProvider(incomeAccount(from)));
  const read = useCallback(() => refreshOwnBalance(container, incomeAccount(from)), [container, from]);
  useEffect(() => void read(), [read]);
  useListen(networkReachabilityRecoveryProvider, () => void read());
  useListen(currentUserIdProvider, () => void read());
  return [balance, read] as const;
}

/** Said in place of "nothing" where nobody knows. */
export const balanceUnknown = () =>
  pick('暂时查不到余额，请稍后重试', 'The balance is unknown. Please try again later');
