import { roomSignal } from './room-signal';

export interface SelfModeration {
  readonly type:
    | 'kicked'
    | 'muted'
    | 'unmuted'
    | 'supervisorGranted'
    | 'supervisorRevoked'
    | 'anchorBanned'
    | 'anchorWarned';
  /** What the one whom it is about may read. */
  readonly notice: string | null;
  readonly reason: string | null;
}

/** Somebody who keeps order has decided something about this viewer, or about the room's anchor. */
export const selfModerationSignal = roomSignal<SelfModeration>('selfModeration');
