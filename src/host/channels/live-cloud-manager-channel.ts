import { channel, method } from '../channel';
import { number, orNull } from '../shapes';

const code = orNull(number);

/**
 * Makes and ends players and pushers of live streams. Both are named by an identifier that the app makes, and answer on
 * `live-cloud-player.ts` and `live-cloud-pusher.ts`. Every answer is a result code, 0 for success.
 *
 * Pushers are never destroyed: camera, microphone and connection are free after their stop calls.
 */
export const liveCloudManagerChannel = channel('live_cloud_manager_channel', {
  createNativePlayer: method<{ identifier: string }, number | null>(code),
  destroyNativePlayer: method<{ identifier: string }, number | null>(code),
  createNativePusher: method<{ identifier: string; mode: 0 }, number | null>(code),
});
