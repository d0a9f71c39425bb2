import { roomSignal } from './room-signal';

/** The viewer needs no ticket any more: the room has become free, or its host lets them in. */
export const letInSignal = roomSignal('letIn');
