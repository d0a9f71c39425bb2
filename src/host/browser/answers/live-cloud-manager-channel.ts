/*
 * Makes the players and pushers that the other live channels look up by identifier, and ends
 * players. Each call answers 0, even when there is no player to destroy.
 */
import { liveCloudManagerChannel } from '../../channels/live-cloud-manager-channel';
import { nativePlayers, nativePushers } from '../media/live-cloud';
import { NativePlayer } from '../media/native-player';
import { NativePusher } from '../media/native-pusher';
import { answering } from '../stand-in';

export const standIn = answering(liveCloudManagerChannel, (device) => ({
  createNativePlayer({ identifier }) {
    nativePlayers.set(identifier, new NativePlayer(identifier, device));
    return 0;
  },
  destroyNativePlayer({ identifier }) {
    // Ended first, because the map's reference is gone after the next line.
    nativePlayers.get(identifier)?.end();
    nativePlayers.delete(identifier);
    return 0;
  },
  createNativePusher({ identifier }) {
    nativePushers.set(identifier, new NativePusher(identifier, device));
    return 0;
  },
}));
