/**
 * What a check of the network may come to:
 * - `deviceOffline`: no connection, and nothing can be reached;
 * - `restricted`: a connection that leads nowhere;
 * - `serviceUnavailable`: the internet is there, but not the service;
 * - `weakConnection`: a request got no answer in time, and nothing more is known yet.
 */
export type NetworkReachabilityStatus =
  'connected' | 'unknown' | 'deviceOffline' | 'restricted' | 'serviceUnavailable' | 'weakConnection';

/** Why the network is checked, the most telling reason first: of several that wait, only the first is followed. */
export const networkReachabilityTriggers = [
  'connectivityRestored',
  'appResumed',
  'networkException',
  'manual',
  'connectivityNone',
] as const;
export type NetworkReachabilityTrigger = (typeof networkReachabilityTriggers)[number];

export interface NetworkReachabilityResult {
  readonly status: NetworkReachabilityStatus;
  readonly trigger: NetworkReachabilityTrigger;
}
