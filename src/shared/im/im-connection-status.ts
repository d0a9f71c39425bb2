/**
 * `failed`: not connected; with `imSdkCodes.signatureExpired` a new session is on its way. `kickedOffline`: another
 * sign-in or the service has ended this one, and nothing comes until somebody signs in again.
 */
export type ImConnectionStatus = 'connecting' | 'connected' | 'failed' | 'kickedOffline';
