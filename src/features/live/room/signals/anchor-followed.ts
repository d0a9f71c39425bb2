import { roomSignal } from './room-signal';

/** The viewer has just begun to follow the room's host: the way into the fan club draws their eye, once. */
export const anchorFollowedSignal = roomSignal('anchorFollowed');
