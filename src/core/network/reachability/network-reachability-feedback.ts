/**
 * The app's one record of a network incident. A reason to doubt the network is checked before anybody is told, and
 * what is found to be wrong is told once, however many requests fail of it.
 *
 * - There is at most one incident at a time. It may change its status, and each change is a new state.
 * - Only a check that a returned connection or a returned user has caused ends it: a single request that got through
 *   proves little.
 * - Checks run one after another. Everybody who asks while one runs gets the answer that stands in the end.
 */
import { Log } from '../../log/log';
import { Controller, provideController } from '../../state/provider';
import { connectivityServiceProvider } from '../connectivity-service';
import type { ConnectionKind } from '../device-connectivity';
import { type NetworkIncidentSignal, networkIncidentSignalBusProvider } from '../network-incident-signal-bus';
import {
  type NetworkReachabilityResult,
  type NetworkReachabilityTrigger,
  networkReachabilityTriggers,
} from './network-reachability';
import { networkReachabilityRecoveryProvider } from './network-reachability-recovery';
import { networkReachabilityServiceProvider } from './network-reachability-service';

export interface NetworkReachabilityFeedbackState {
  /** Grows with every state of every incident. */
  readonly sequence: number;
  readonly incidentId: number;
  readonly result: NetworkReachabilityResult;
  /** What the device was connected by when this state was found. */
  readonly connectionKinds: readonly ConnectionKind[];
}

const trustedTriggers: readonly NetworkReachabilityTrigger[] = ['connectivityRestored', 'appResumed'];

/** Its value is the open incident, or null. */
export class NetworkReachabilityFeedbackController extends Controller<NetworkReachabilityFeedbackState | null> {
  private readonly service = this.ref.handle(networkReachabilityServiceProvider);
  private readonly connectivity = this.ref.handle(connectivityServiceProvider);
  private checking: Promise<NetworkReachabilityResult> | null = null;
  private waiting: NetworkReachabilityTrigger | null = null;
  /** The incident was opened on a mere time-out, and the next check must look into it whatever its reason. */
  private isUnconfirmed = false;
  private eventSequence = 0;
  private incidentCounter = 0;

  protected override build(): null {
    const signals = this.ref.handle(networkIncidentSignalBusProvider);
    this.ref.onDispose(signals.listen((signal) => this.onIncidentSignal(signal)));
    return null;
  }

  /** Checks the network, unless an incident is open already that such a reason can't end. Answers what holds then. */
  confirmAndNotify(trigger: NetworkReachabilityTrigger): Promise<NetworkReachabilityResult> {
    const incident = this.state;
    if (incident && !this.isWorthAChecking(trigger)) {
      Log.d(`网络事故 ${incident.incidentId} 收到重复 ${trigger} 信号`);
      return Promise.resolve(incident.result);
    }
    if (this.waiting === null || priorityOf(trigger) > priorityOf(this.waiting)) this.waiting = trigger;
    this.checking ??= Promise.resolve().then(() => this.checkAllWaiting());
    return this.checking;
  }

  /** Checks whether the open incident is over. Null when there is none. */
  async scheduleRecoveryVerification(): Promise<NetworkReachabilityResult | null> {
    return this.state && this.confirmAndNotify('connectivityRestored');
  }

  private isWorthAChecking(trigger: NetworkReachabilityTrigger): boolean {
    return !this.state || this.isUnconfirmed || trustedTriggers.includes(trigger);
  }

  private async checkAllWaiting(): Promise<NetworkReachabilityResult> {
    let answer: NetworkReachabilityResult = { status: 'unknown', trigger: 'manual' };
    try {
      while (this.waiting && this.ref.isCurrent) {
        const trigger = this.waiting;
        this.waiting = null;
        if (this.isWorthAChecking(trigger)) {
          this.isUnconfirmed = false;
          answer = await this.service.evaluate(trigger);
          this.apply(answer);
        } else if (this.state) answer = this.state.result;
      }
      return answer;
    } finally {
      this.checking = null;
    }
  }

  private apply(result: NetworkReachabilityResult): void {
    const incident = this.state;
    if (result.status === 'unknown') return;
    if (result.status !== 'connected') {
      if (result.status !== incident?.result.status) this.publish(result);
    } else if (incident && trustedTriggers.includes(result.trigger)) {
      Log.i(`网络事故 ${incident.incidentId} 已通过可信探测恢复`);
      this.state = null;
      this.ref.container
        .handle(networkReachabilityRecoveryProvider)
        .notifyTrustedRecovery(incident.incidentId);
    }
  }

  /** Opens an incident, or tells how the open one has changed. */
  private publish(result: NetworkReachabilityResult): void {
    this.state = {
      sequence: ++this.eventSequence,
      incidentId: this.state?.incidentId ?? ++this.incidentCounter,
      result,
      connectionKinds: this.connectivity.latestConnectionKinds ?? [],
    };
  }

  private onIncidentSignal({ source, kind }: NetworkIncidentSignal): void {
    Log.d(`收到 ${source}/${kind} 网络事故信号`);
    if (kind === 'timeout' && !this.state) {
      this.isUnconfirmed = true;
      this.publish({ status: 'weakConnection', trigger: 'networkException' });
    }
    void this.confirmAndNotify('networkException');
  }
}

function priorityOf(trigger: NetworkReachabilityTrigger): number {
  return -networkReachabilityTriggers.indexOf(trigger);
}

export const networkReachabilityFeedbackProvider = provideController(
  'networkReachabilityFeedbackProvider',
  () => new NetworkReachabilityFeedbackController(),
  { keep: 'app' },
);
