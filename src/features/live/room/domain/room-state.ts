/**
 * What a visit knows of its room: one record. Where two sources tell the same (the broadcast and the room's info know a
 * title each), both are kept as they were read, and `room-facts.ts` chooses.
 *
 * What changes more than about once a second, or has one reader, is a visit-wide provider of its own.
 */
import type {
  LiveControlStatusV2,
  LiveRuntimeSnapshotV2,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import type { LiveRoomInfo } from '@/core/network/api/live/live-user-living-room-data';
import { firstStage, type LiveRoomPageFlowStage } from './room-stages';
import { openAccess, type ViewerAccess } from './viewer-access';
import type { Visit } from './visit';

export type LiveRoomPageFlowFeedbackReason = 'none' | 'networkRecovering';

export interface RoomState {
  /** Null while nobody visits a room. */
  readonly visit: Visit | null;

  // These follow from what happens; no cause brings them along.
  readonly stage: LiveRoomPageFlowStage;
  /** The broadcast that the visit is about, also when it is over. */
  readonly recordId: string | null;
  /** That broadcast has ended, for everybody and not only for this viewer. */
  readonly isOver: boolean;
  /** Free seconds that run: a point in time, so that nobody writes a tick. */
  readonly preview: { readonly recordId: string | null; readonly endsAt: number } | null;
  /** While the host is away: whether a last picture stands, and whether the host is back but not yet seen. */
  readonly away: { readonly pictureKept: boolean; readonly returned: boolean } | null;
  /** The anchor's room has been entered: its chat and counts run. */
  readonly entered: boolean;

  /** Why the picture is being recovered. */
  readonly feedback: LiveRoomPageFlowFeedbackReason;
  /** The service's newest word on the broadcast; null when none is open. */
  readonly record: LiveRuntimeSnapshotV2 | null;
  /** The last reading that could be watched; it goes on playing while the host pauses. */
  readonly watchable: LiveRuntimeSnapshotV2 | null;
  /** The room as it was found at the entry, or after ticket news. */
  readonly info: LiveRoomNewInfoVO | null;
  readonly access: ViewerAccess;
  /** What this viewer did since the room was read; null for nothing. */
  readonly following: boolean | null;
  /** Pictures arrive and are shown. */
  readonly playing: boolean;
  /** The messaging channel that the room's chat is bound to. */
  readonly boundChannelId: string | null;

  /** The anchor's own room, as the service keeps it between broadcasts. */
  readonly ownRoom: LiveRoomInfo | null;
  /** Which device holds the broadcast. */
  readonly control: { readonly status: LiveControlStatusV2; readonly tokenId: string | null } | null;
  /** The service wants to hear that this device shall take over. */
  readonly takeoverWanted: boolean;
  /** This device goes on sending for another one that takes over. */
  readonly handedOver: boolean;
}

export function roomAtStart(visit: Visit | null): RoomState {
  return {
    visit,
    stage: firstStage(visit?.role ?? 'audience'),
    recordId: null,
    isOver: false,
    preview: null,
    away: null,
    entered: false,
    feedback: 'none',
    record: null,
    watchable: null,
    info: null,
    access: openAccess,
    following: null,
    playing: false,
    boundChannelId: null,
    ownRoom: null,
    control: null,
    takeoverWanted: false,
    handedOver: false,
  };
}
