/** What an anchor has to be asked before a broadcast may begin on this phone. */
import type { RoomState } from '../../room/domain/room-state';

type Known = Pick<RoomState, 'record' | 'control' | 'takeoverWanted' | 'entered' | 'ownRoom'>;

export type StartQuestion = 'banned' | 'resume' | 'takeOver' | 'nothing';

export function questionBeforeStart(room: Known): StartQuestion {
  if (room.ownRoom?.banPromptDto) return 'banned';
  if (canResume(room)) return 'resume';
  return isElsewhere(room) ? 'takeOver' : 'nothing';
}

/** The own broadcast is open, and this phone may go on with it. */
export function canResume({ record, control, takeoverWanted, entered }: Known): boolean {
  if (!record || entered || takeoverWanted) return false;
  const isBroken = record.liveState === 'PAUSED' || record.liveState === 'INTERRUPTED';
  return isBroken || control?.status === 'ACTIVE' || control?.status === 'PENDING';
}

/** Another device runs it, or an encoder does. */
function isElsewhere({ record, control, takeoverWanted, entered }: Known): boolean {
  if (!record || entered) return false;
  return takeoverWanted || record.sourceMode === 'OBS' || !control || control.status === 'NONE';
}
