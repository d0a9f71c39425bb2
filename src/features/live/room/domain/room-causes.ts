/**
 * What can happen to a room, what each cause brings along, and the state that follows. A field is brought by few causes,
 * and the compiler refuses a cause that brings another one's.
 */

import { hasSameContent } from '@/core/state/same-content';
import { canWatch } from './room-facts';
import {
  type anchorSteps,
  type audienceSteps,
  isInRoom,
  isOnAir,
  type LiveRoomPageFlowStage,
  stageAfter,
} from './room-stages';
import type { RoomState } from './room-state';
import { type Admission, admissionOf, openAccess } from './viewer-access';

type Nothing = Record<never, never>;
type Steps = Record<keyof typeof audienceSteps | keyof typeof anchorSteps, Nothing>;
type Reading = Pick<RoomState, 'record' | 'watchable' | 'access'>;

export interface Brings extends Steps {
  'info read': Pick<RoomState, 'info' | 'access'>;
  /** These three come from `record-reading.ts` alone. */
  'record read': Reading;
  'host away': Reading;
  'host back': Reading;
  'ticket news': Pick<RoomState, 'access'>;
  'picture lost': Pick<RoomState, 'feedback'>;
  picture: Pick<RoomState, 'playing'>;
  'channel bound': Pick<RoomState, 'boundChannelId'>;
  'follow changed': Pick<RoomState, 'following'>;
  'own room read': Pick<RoomState, 'ownRoom'>;
  'control read': Pick<RoomState, 'control' | 'takeoverWanted'>;
  'control handed over': Pick<RoomState, 'handedOver'>;
}
export type Cause = keyof Brings;

const ends: readonly Cause[] = ['broadcast over', 'own broadcast over', 'stop counted'];
const noRecord = { record: null, watchable: null };
const noReading = { ...noRecord, recordId: null, isOver: false, access: openAccess };

/** The state after a cause; the same object when nothing is different. */
export function roomAfter<C extends Cause>(
  now: RoomState,
  cause: C,
  brought: Brings[C],
  at: number,
): RoomState {
  if (now.visit === null) return now;
  const given: RoomState = { ...now, ...brought };
  const stage = nextStage(now, cause, given, at);
  return keepSame(now, {
    ...given,
    stage,
    recordId: given.record?.liveRecordId ?? now.recordId,
    isOver: ends.includes(cause) || (now.isOver && given.record === null),
    preview: isInRoom(stage) ? nextPreview(now, cause, given, at) : null,
    away: stage === 'audienceAnchorAway' ? nextAway(now, cause) : null,
    entered: isOnAir(stage) && (now.entered || cause === 'room entered'),
    feedback: nextFeedback(now, cause, given, stage),
    ...((stage === 'audienceClosed' || stage === 'audienceExiting') && noRecord),
    // Each entry reads everything anew.
    ...(cause === 'entering' && stage === 'audienceChecking' && noReading),
  });
}

function nextStage(now: RoomState, cause: Cause, given: RoomState, at: number): LiveRoomPageFlowStage {
  // While another device takes over, this one only sends on.
  if (now.handedOver && cause !== 'preempted') return now.stage;
  if (cause === 'free seconds over' && !now.preview) return now.stage;
  // Frames that were still under way say nothing of a host who is away.
  if (cause === 'picture back' && !canWatch(given)) return now.stage;
  const stage = stageAfter(now.stage, cause);
  if (!isInRoom(stage)) return stage;
  // Nobody is let into a room whose broadcast isn't there or may not be watched.
  if (cause === 'admitted' && !canWatch(given))
    return hasPaidForPause(given) ? 'audienceAnchorAway' : 'audienceClosed';
  if (bringsAdmission(now, cause, given) === 'ticket') return 'audienceTicketRequired';
  const isUsedUp = now.preview !== null && now.preview.endsAt <= at;
  return cause === 'picture back' && isUsedUp ? 'audienceTicketRequired' : stage;
}

/** The host is away for a moment. Whoever has a ticket waits inside, and isn't told that it was for nothing. */
const hasPaidForPause = ({ record, access }: RoomState): boolean =>
  (record?.liveState === 'PAUSED' || record?.liveState === 'INTERRUPTED') &&
  access.ticketed &&
  access.entitled;

/** Whether a viewer may stay is asked at the entry, and again when what speaks for him has been read anew. */
function bringsAdmission(now: RoomState, cause: Cause, { access }: RoomState): Admission | null {
  return cause === 'admitted' || access !== now.access ? admissionOf(access) : null;
}

/** So far apart, readings mean the same end. */
const JITTER_MS = 1000;

function nextPreview(now: RoomState, cause: Cause, given: RoomState, at: number): RoomState['preview'] {
  const admission = bringsAdmission(now, cause, given);
  if (admission === null) return now.preview;
  if (admission !== 'preview') return null;
  const endsAt = at + given.access.previewSeconds * 1000;
  const isKnown = now.preview && Math.abs(now.preview.endsAt - endsAt) < JITTER_MS;
  return isKnown ? now.preview : { recordId: given.record?.liveRecordId ?? null, endsAt };
}

function nextAway(now: RoomState, cause: Cause): RoomState['away'] {
  if (cause !== 'host away' && cause !== 'host back')
    return now.away ?? { pictureKept: now.playing, returned: false };
  const pictureKept = now.away?.pictureKept || now.stage !== 'audienceAnchorAway' || now.playing;
  return { pictureKept, returned: cause === 'host back' };
}

function nextFeedback(
  now: RoomState,
  cause: Cause,
  given: RoomState,
  stage: LiveRoomPageFlowStage,
): RoomState['feedback'] {
  if (stage !== 'audienceRecovering' && stage !== 'anchorRecovering') return 'none';
  return cause === 'push lost' || now.feedback === 'networkRecovering' ? 'networkRecovering' : given.feedback;
}

/** Keeps each field's old object where the new one says the same, so that a reading without news wakes nobody. */
function keepSame(now: RoomState, next: RoomState): RoomState {
  const kept: Record<string, unknown> = { ...next };
  let hasMoved = false;
  for (const [name, value] of Object.entries(now)) {
    if (hasSameContent(kept[name], value)) kept[name] = value;
    else hasMoved = true;
  }
  return hasMoved ? (kept as unknown as RoomState) : now;
}
