import type { NativePlayer } from './native-player';
import type { NativePusher } from './native-pusher';

/** The players and pushers that there are, by identifier: one channel makes them, others use them. */
export const nativePlayers = new Map<string, NativePlayer>();
export const nativePushers = new Map<string, NativePusher>();

/** Calls for one that isn't there are answered with this. */
export const NOBODY = -3;
