/*
 * Turns the network feedback into something a page can present with nothing but its screen.
 */
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import type { Ref } from '@/core/state/provider';
import type { NetworkFeedback } from '@/shared/navigation/feature-answers';
import { AppNetworkFeedbackPresenter } from './app-network-feedback-presenter';

/** Lets the ways to pages know of the open incident. */
export function followNetworkFeedback(ref: Ref<NetworkFeedback | null>): void {
  // A null feedback is passed on as null and so clears the answer; otherwise `present` is bound to
  // the feedback of this very report.
  ref.listen(
    networkReachabilityFeedbackProvider,
    (feedback) =>
      ref.set(feedback && { present: (screen) => AppNetworkFeedbackPresenter.present(screen, feedback) }),
    { immediate: true },
  );
}
