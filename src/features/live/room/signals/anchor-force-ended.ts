import { roomSignal } from './room-signal';

/** What an anchor is told whose broadcast the service has ended. */
export interface LiveRoomAnchorForceEndedNotice {
  readonly notice: string | null;
  /** How long the ban lasts, in the service's words. */
  readonly durationName: string | null;
  readonly permanent: boolean;
  /** In milliseconds since the epoch. */
  readonly endTime: number | null;
}

export const anchorForceEndedSignal = roomSignal<LiveRoomAnchorForceEndedNotice>('anchorForceEnded');
