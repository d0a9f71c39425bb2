import { roomSignal } from './room-signal';

/** Something may have happened to the anchor's own broadcast. Only a reading of it tells what. */
export const ownBroadcastNewsSignal = roomSignal('ownBroadcastNews');
