/** Whether a message about a room still counts, what the room is after it, and whether it shows that one was missed. */
import type { LiveRoomRuntimeEvent, LiveRoomRuntimeEventFamily } from './live-room-runtime-event';
import { LiveRoomRuntimeStreamSnapshot } from './live-room-runtime-stream-snapshot';
import { withEvent } from './runtime-families';

/** Why the room should be read again. */
export type LiveRoomRuntimeSyncReason =
  'versionGap' | 'roomStateUnknown' | 'contractFieldMissing' | 'imReconnect' | 'foregroundResume' | 'manual';

export type LiveRoomRuntimeDropReason =
  | 'empty_room_id'
  | 'room_mismatch'
  | 'record_mismatch'
  | 'stale_generation'
  | 'session_mismatch'
  | 'stale_push_attempt'
  | 'stale_credential_version'
  | 'missing_event_version'
  | 'stale_version'
  | 'missing_event_fence';

export interface LiveRoomRuntimeReduceResult {
  /** As it was, where the message doesn't count. */
  readonly snapshot: LiveRoomRuntimeStreamSnapshot | null;
  readonly accepted: boolean;
  /** Messages between this one and the last are missing. */
  readonly versionGap: boolean;
  readonly syncReason: LiveRoomRuntimeSyncReason | null;
  /** Null when it was accepted. */
  readonly dropReason: LiveRoomRuntimeDropReason | null;
}

export const LiveRoomRuntimeReducer = {
  reduce(
    current: LiveRoomRuntimeStreamSnapshot | null,
    event: LiveRoomRuntimeEvent,
  ): LiveRoomRuntimeReduceResult {
    const roomId = event.roomId.trim();
    if (!roomId) return dropped(current, 'empty_room_id');
    const base = current ?? LiveRoomRuntimeStreamSnapshot.of(roomId);
    if (base.roomId.trim() && base.roomId.trim() !== roomId) return dropped(current, 'room_mismatch');

    const foreign = foreignness(base, event);
    if (foreign) return dropped(current, foreign, 'roomStateUnknown');
    const have = base.versions[`${event.family}Version`];
    if (event.version < 1) return dropped(base, 'missing_event_version');
    if (have >= event.version) return dropped(base, 'stale_version');
    const isUnbound = lacksBroadcast(base, event);
    if (isUnbound && event.audienceState === 'ended')
      return dropped(base, 'missing_event_fence', 'roomStateUnknown');

    const versionGap = have >= 1 && have + 1 < event.version;
    const isEmpty = event.family === 'mediaHealth' && event.mediaHealth === null;
    return {
      snapshot: withEvent(base, event),
      accepted: true,
      versionGap,
      syncReason: versionGap
        ? 'versionGap'
        : isUnbound
          ? 'roomStateUnknown'
          : isEmpty
            ? 'contractFieldMissing'
            : null,
      dropReason: null,
    };
  },
};

function dropped(
  snapshot: LiveRoomRuntimeStreamSnapshot | null,
  dropReason: LiveRoomRuntimeDropReason,
  syncReason: LiveRoomRuntimeSyncReason | null = null,
): LiveRoomRuntimeReduceResult {
  return { snapshot, accepted: false, versionGap: false, syncReason, dropReason };
}

/** Why the message is about another broadcast, sender or attempt than the room's own. Who names none isn't foreign. */
function foreignness(
  room: LiveRoomRuntimeStreamSnapshot,
  event: LiveRoomRuntimeEvent,
): LiveRoomRuntimeDropReason | null {
  if (differ(room.recordId, event.recordId)) return 'record_mismatch';
  if (room.generation !== null && event.generation !== null) {
    if (event.generation < room.generation) return 'stale_generation';
    if (event.generation === room.generation && differ(room.sessionId, event.sessionId))
      return 'session_mismatch';
  }
  const [known, named] = [room.credentialVersion, event.credentialVersion];
  const hasNewerCredential = known !== null && named !== null && named > known;
  if (differ(room.pushAttemptId, event.pushAttemptId) && !hasNewerCredential) return 'stale_push_attempt';
  return known !== null && named !== null && named < known ? 'stale_credential_version' : null;
}

const differ = (a: string | null, b: string | null): boolean =>
  Boolean(a?.trim() && b?.trim() && a.trim() !== b.trim());

const uncounted: readonly LiveRoomRuntimeEventFamily[] = ['metrics', 'heat'];

/** The room knows which broadcast is on, and the message doesn't say that it is about this one. */
function lacksBroadcast(room: LiveRoomRuntimeStreamSnapshot, event: LiveRoomRuntimeEvent): boolean {
  const isBound = Boolean(room.recordId?.trim() || room.sessionId?.trim() || room.generation !== null);
  if (!isBound || uncounted.includes(event.family)) return false;
  return !event.recordId?.trim() || !event.sessionId?.trim() || event.generation === null;
}
