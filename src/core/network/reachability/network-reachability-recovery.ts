import { Controller, provideController } from '../../state/provider';

export interface NetworkReachabilityRecoverySignal {
  /** Grows by one with each signal. */
  readonly sequence: number;
  readonly incidentId: number;
}

/** The last incident that is truly over; null before the first. Pages load anew what they missed. */
export class NetworkReachabilityRecoveryNotifier extends Controller<NetworkReachabilityRecoverySignal | null> {
  protected override build(): null {
    return null;
  }

  notifyTrustedRecovery(incidentId: number): void {
    if (incidentId > 0) this.update((last) => ({ sequence: (last?.sequence ?? 0) + 1, incidentId }));
  }
}

export const networkReachabilityRecoveryProvider = provideController(
  'networkReachabilityRecoveryProvider',
  () => new NetworkReachabilityRecoveryNotifier(),
  { keep: 'app' },
);
