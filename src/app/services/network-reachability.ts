/*
 * Sets the network watch going and turns its signals into messages: an incident goes to the
 * presenter, a recovery becomes a toast. At each return of the app it also asks for a new check.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { networkMonitorProvider } from '@/core/network/reachability/network-monitor';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import type { PageStack } from '@/router/page-stack';
import { pendingNetworkFeedbackProvider } from '@/shared/ports/app';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { onReturn } from '../start/run-services';
import { AppNetworkFeedbackPresenter } from './network-reachability/app-network-feedback-presenter';

/** Watches over the network, and tells the user of each incident and of its end. */
export function start({ container }: PageStack): void {
  // Both reads serve only to have the providers built; their values aren't used.
  container.read(networkMonitorProvider);
  container.read(pendingNetworkFeedbackProvider);
  // Called at once too, so an incident found before the start is still presented.
  container.listen(
    networkReachabilityFeedbackProvider,
    (state, previous) => state && AppNetworkFeedbackPresenter.present(null, state, previous ?? null),
    { immediate: true },
  );
  // Not called at once, unlike the listener above: only a recovery signalled from now on gives a
  // toast.
  container.listen(networkReachabilityRecoveryProvider, (signal) => {
    if (!signal) return;
    MvFeedback.toast(null, pick('网络已恢复', 'Network restored'), {
      dedupeKey: `network_recovery_${signal.incidentId}`,
    });
  });
  onReturn(container, () => {
    container
      .handle(networkReachabilityFeedbackProvider)
      .confirmAndNotify('appResumed')
      .catch((error) => Log.e('恢复前台时确认网络可达性失败', error));
  });
}
