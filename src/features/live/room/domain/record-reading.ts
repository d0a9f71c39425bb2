/** What a reading of the broadcast means for the room: the causes to tell it, in order. */
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import type { Brings, Cause } from './room-causes';
import { canWatch } from './room-facts';
import { isAtDoor, isInRoom } from './room-stages';
import type { RoomState } from './room-state';
import { accessWithRecord, admissionOf } from './viewer-access';

export type Told = { [C in Cause]: readonly [C, Brings[C]] }[Cause];

/** For a viewer. `reply` is null when the room has no open broadcast. */
export function causesOfReading(now: RoomState, reply: LiveRuntimeSnapshotV2 | null): readonly Told[] {
  const held = now.record;
  if (!reply) return held ? [['broadcast over', {}]] : [];
  const isOther = held !== null && held.liveRecordId !== reply.liveRecordId;
  // Whoever has seen nothing of the last broadcast, and isn't about to pay for it, waits for the next one just as well.
  const isWaiting = isAtDoor(now.stage) && now.stage !== 'audiencePurchasing';
  if (reply.liveState === 'ENDED' || (isOther && !isWaiting)) return [['broadcast over', {}]];
  const pauses = reply.liveState === 'PAUSED' || reply.liveState === 'INTERRUPTED';
  const access = pauses ? now.access : accessWithRecord(now.access, reply);
  const isWatchable = reply.liveState === 'LIVE' && reply.canWatch;
  const watchable = pauses ? keptWatchable(now, reply) : isWatchable ? reply : null;
  const brought = { record: reply, watchable, access };
  if (!isInRoom(now.stage)) return [['record read', brought]];
  if (reply.liveState === 'PREPARING') return [['host away', brought]];
  if (canWatch({ ...now, ...brought })) {
    const isBack = now.stage === 'audienceAnchorAway' && !pauses;
    return [[isBack ? 'host back' : 'record read', brought]];
  }
  if (pauses && (!reply.ticketEnabled || access.entitled || now.preview)) return [['record read', brought]];
  const needsTicket = !access.shutOut && admissionOf(access) !== 'free';
  return [
    ['record read', brought],
    [needsTicket ? 'ticket wanted' : 'refused', {}],
  ];
}

/** While the host pauses, the last source that played goes on, as long as the reading still names it. */
function keptWatchable(now: RoomState, reply: LiveRuntimeSnapshotV2): LiveRuntimeSnapshotV2 | null {
  const last = now.watchable;
  if (!last || now.access.shutOut) return null;
  if (last.playbackStreamName !== reply.playbackStreamName || last.sourceMode !== reply.sourceMode)
    return null;
  if (last.playbackUrl && reply.playbackUrl && sourceOf(last.playbackUrl) !== sourceOf(reply.playbackUrl))
    return null;
  const isLocked = reply.ticketEnabled && !reply.ticketEntitled && !reply.ticketWhitelisted && !now.preview;
  return isLocked ? null : last;
}

/** An address is signed anew with each reading; what it plays stands before the signature. */
const sourceOf = (url: string) => url.split('?')[0];

/** For the anchor. `created`: this device has just opened the broadcast, so that another id is no end. */
export function causesOfOwnReading(
  now: RoomState,
  reply: LiveRuntimeSnapshotV2 | null,
  created = false,
): readonly Told[] {
  const held = now.record;
  const isOther = held !== null && held.liveRecordId !== reply?.liveRecordId && !created;
  const { access } = now;
  if (!reply || reply.liveState === 'ENDED' || isOther) {
    if (!held) return [];
    return [
      ['record read', { record: null, watchable: null, access }],
      ['own broadcast over', {}],
    ];
  }
  const read: Told = ['record read', { record: reply, watchable: null, access }];
  if (!now.entered || reply.liveState === 'PREPARING') return [read];
  return [read, [reply.liveState === 'LIVE' ? 'push up' : 'push lost', {}]];
}
