import { sleep } from '../../async/sleep';
import { inForegroundProvider } from '../../lifecycle/in-foreground-provider';
import { Log } from '../../log/log';
import { provide, type Ref } from '../../state/provider';
import { connectivityServiceProvider, isConnected } from '../connectivity-service';
import type { ConnectionKind } from '../device-connectivity';
import {
  type NetworkReachabilityFeedbackController,
  networkReachabilityFeedbackProvider,
} from './network-reachability-feedback';

/** The waits before the first looks at an open incident. From then on it is looked at this often. */
const FIRST_DELAYS_MS = [2000, 4000, 8000];
const STEADY_DELAY_MS = 15_000;

/**
 * Watches over the network for the whole run: has a lost connection checked, and an open incident again and again until
 * it is over. In the background it rests; back in front it begins with the shortest wait.
 */
export class NetworkMonitor {
  private readonly feedback: NetworkReachabilityFeedbackController;
  private wasOffline = false;
  private verification = new AbortController();

  constructor(ref: Ref) {
    this.feedback = ref.handle(networkReachabilityFeedbackProvider);
    ref.listen(connectivityServiceProvider, (kinds) => kinds && this.onConnectivity(kinds), {
      immediate: true,
    });
    ref.listen(incidentToVerifyProvider, (incident) => this.follow(incident), { immediate: true });
    ref.onDispose(() => this.verification.abort());
  }

  private onConnectivity(kinds: readonly ConnectionKind[]): void {
    if (isConnected(kinds)) {
      if (this.wasOffline) Log.i(`网络连接已恢复: ${kinds}`);
      void this.feedback.scheduleRecoveryVerification();
    } else if (!this.wasOffline) {
      Log.w('网络连接已断开');
      void this.feedback.confirmAndNotify('connectivityNone');
    }
    this.wasOffline = !isConnected(kinds);
  }

  private follow(incident: number | null): void {
    this.verification.abort();
    this.verification = new AbortController();
    if (incident !== null) void this.verifyUntilOver(this.verification.signal);
  }

  private async verifyUntilOver(signal: AbortSignal): Promise<void> {
    for (let attempt = 0; ; attempt++) {
      await sleep(FIRST_DELAYS_MS[attempt] ?? STEADY_DELAY_MS, signal).catch(() => {});
      if (signal.aborted) return;
      try {
        await this.feedback.scheduleRecoveryVerification();
      } catch (error) {
        Log.e('活跃网络事故恢复复核失败', error);
      }
    }
  }
}

/** The open incident's id while the app is in front. */
const incidentToVerifyProvider = provide<number | null>('incidentToVerifyProvider', (ref) => {
  const incident = ref.watch(networkReachabilityFeedbackProvider, (state) => state?.incidentId ?? null);
  return ref.watch(inForegroundProvider) ? incident : null;
});

export const networkMonitorProvider = provide('networkMonitorProvider', (ref) => new NetworkMonitor(ref), {
  keep: 'app',
});
