/*
 * Wraps the open feedback state in an object that can show it on a given screen; without such a
 * state the answer is null.
 */
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import type { Ref } from '@/core/state/provider';
import type { NetworkFeedback } from '@/shared/ports/app';
import { AppNetworkFeedbackPresenter } from './app-network-feedback-presenter';

/** Lets the ways to pages know of the open incident. */
export function pendingNetworkFeedback(ref: Ref): NetworkFeedback | null {
  const feedback = ref.watch(networkReachabilityFeedbackProvider);
  // With `previous` left out, the notice counts as no news and is renewed rather than replaced.
  return feedback && { present: (screen) => AppNetworkFeedbackPresenter.present(screen, feedback) };
}
