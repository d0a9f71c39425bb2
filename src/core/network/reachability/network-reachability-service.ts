/*
 * Works out a network status from up to three checks, in order of cost: the device's own word on
 * its connection, a probe of the API, then a probe of the CDN. Each check counts as a plain answer
 * even when it throws, so evaluate ends with a status. The provider ties the checks to the app's
 * clients.
 */
import { sleep } from '../../async/sleep';
import { assetConfigProvider } from '../../config/asset-config';
import { provide } from '../../state/provider';
import { ApiHttpClient, apiHttpClientProvider } from '../api-http-client';
import { connectivityServiceProvider } from '../connectivity-service';
import { transportProvider } from '../transport';
import type {
  NetworkReachabilityResult,
  NetworkReachabilityStatus,
  NetworkReachabilityTrigger,
} from './network-reachability';
import { PROBE_MS, probeHttpClientBase } from './probe-http-client-base';

/** Many a loss is over before anybody could have noticed it. */
const DEBOUNCE_MS = 1200;

interface Checks {
  readonly connectionCheck: () => Promise<boolean>;
  readonly appApiProbe: () => Promise<boolean>;
  readonly cdnProbe: () => Promise<boolean>;
}

/** Finds out what can be reached right now. It never fails. */
export class NetworkReachabilityService {
  constructor(private readonly checks: Checks) {}

  async evaluate(trigger: NetworkReachabilityTrigger): Promise<NetworkReachabilityResult> {
    await sleep(DEBOUNCE_MS);
    return { status: await this.findStatus(trigger), trigger };
  }

  private async findStatus(trigger: NetworkReachabilityTrigger): Promise<NetworkReachabilityStatus> {
    // Null means that the device couldn't tell. It is falsy, so the probes still run, and only
    // when both fail does it come out as unknown.
    const hasConnection = await this.checks.connectionCheck().catch(() => null);
    // A reported loss that is over after the 1200 ms ends here, before a server is asked. The
    // other triggers go on to the probes, since a connection alone doesn't explain them.
    if (hasConnection && trigger === 'connectivityNone') return 'connected';
    if (await succeeds(this.checks.appApiProbe)) return 'connected';
    if (await succeeds(this.checks.cdnProbe)) return 'serviceUnavailable';
    if (hasConnection === null) return 'unknown';
    return hasConnection ? 'restricted' : 'deviceOffline';
  }
}

function succeeds(probe: () => Promise<boolean>): Promise<boolean> {
  return probe().catch(() => false);
}

export const networkReachabilityServiceProvider = provide(
  'networkReachabilityServiceProvider',
  (ref) => {
    const connectivity = ref.handle(connectivityServiceProvider);
    const api = ref.handle(apiHttpClientProvider);
    const cdnPrefix = ref.handle(assetConfigProvider).cdnPrefix.trim();
    const cdn = new ApiHttpClient(cdnPrefix, { transport: ref.handle(transportProvider) }, PROBE_MS);
    return new NetworkReachabilityService({
      connectionCheck: () => connectivity.hasConnection(),
      appApiProbe: () => probeHttpClientBase(api),
      // Without a prefix there is no address to ask, so this counts as a failed probe and
      // serviceUnavailable can't come out.
      cdnProbe: async () => cdnPrefix !== '' && probeHttpClientBase(cdn),
    });
  },
  { keep: 'app' },
);
