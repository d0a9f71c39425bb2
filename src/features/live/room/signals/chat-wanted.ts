import { roomSignal } from './room-signal';

/** The user has something to say, but isn't connected to the room's chat: it is worth another try. */
export const chatWantedSignal = roomSignal('chatWanted');
