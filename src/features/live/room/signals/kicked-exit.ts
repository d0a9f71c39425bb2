import { roomSignal } from './room-signal';

/** The viewer has been shut out and has to leave, whatever shows the room just now. */
export const kickedExitSignal = roomSignal('kickedExit');
