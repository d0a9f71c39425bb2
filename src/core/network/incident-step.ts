import type { FailureStep } from './http-pipeline';
import { NetworkException } from './network-exception';
import type { NetworkIncidentSignalBus } from './network-incident-signal-bus';

/** Reports a request that the network has failed for good. As the last step it sees each request once at most. */
export function incidentStep(bus: NetworkIncidentSignalBus): FailureStep {
  return ({ request }, failure) => {
    if (failure instanceof NetworkException && !request.flags.networkReachabilityProbe) {
      if (failure.kind === 'connection') bus.report({ source: 'httpClient', kind: 'connectionError' });
      if (failure.kind === 'timeout') bus.report({ source: 'httpClient', kind: 'timeout' });
    }
    return 'pass';
  };
}
