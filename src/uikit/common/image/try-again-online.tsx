import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { useListen } from '@/core/state/react-binding';

/** Stands beside what is shown in place of a picture: without a line it couldn't be had, and soon there is one. */
export function TryAgainOnline({ onOnline }: { readonly onOnline: () => void }) {
  useListen(networkReachabilityRecoveryProvider, onOnline);
  return null;
}
