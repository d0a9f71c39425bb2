import { roomSignal } from './room-signal';

/** Another device has taken this anchor's broadcast. */
export const anchorPreemptedSignal = roomSignal('anchorPreempted');
