/** What has changed in a room. Of each type only a newer version counts. */
import { filled, from, intOrNull, orElse, type RecordOf, record } from '@/core/json/record';
import { readTopOnlineUsers } from '@/core/network/api/im/im-login-dto';
import type { ImLiveRoomEnvelopeFrame } from './im-live-room-envelope';
import { truthOrNull } from './truth-or-null';

interface Event extends ImLiveRoomEnvelopeFrame {
  readonly kind: 'event';
  readonly eventFamily: string;
  /** 0 when it isn't said. */
  readonly eventVersion: number;
  readonly eventId: string | null;
}

/** Which try of the anchor to go live an event is about. */
const attempt = { pushAttemptId: filled, credentialVersion: intOrNull };

export const metricsUpdatedBody = record({
  ...attempt,
  onlineCount: intOrNull,
  peakOnlineCount: intOrNull,
  totalWatchCount: intOrNull,
  displayHeat: intOrNull,
  mediaHealth: filled,
  topOnlineUsers: readTopOnlineUsers,
});
export interface ImLiveRoomMetricsUpdatedEnvelope extends Event, RecordOf<typeof metricsUpdatedBody> {
  readonly type: 'metrics_updated';
}

const publisherSessionStatus = from(['publisherSessionStatus', 'publisherSession'], filled);
const liveRecordId = from(['liveRecordId', 'recordId'], filled);
const pauseReason = from(['pauseReason', 'reason'], filled);

export const roomStateChangedBody = record({
  ...attempt,
  /** Never null in an envelope. */
  state: filled,
  previousState: filled,
  reason: filled,
  /** In milliseconds since the epoch. */
  effectiveAt: intOrNull,
  publisherSessionStatus,
  mediaHealth: filled,
  roomAvailability: filled,
  publishIntent: filled,
  sourceMode: filled,
  audienceState: filled,
  canWatch: truthOrNull,
  canChat: truthOrNull,
  resumeAvailable: truthOrNull,
  liveRecordId,
  playbackSourceVersion: intOrNull,
  currentSessionId: filled,
  currentGeneration: intOrNull,
  canResume: truthOrNull,
  resumeDeadline: intOrNull,
  pauseReason,
  snapshotVersion: intOrNull,
});
/** A change of how the pictures arrive says so as its state. */
export interface ImLiveRoomStateChangedEnvelope extends Event, RecordOf<typeof roomStateChangedBody> {
  readonly type: 'room_state_changed' | 'media_health_changed';
  readonly state: string;
}

const watchingBody = {
  ...attempt,
  /** Never null in an envelope. */
  state: from(['state', 'roomState'], filled),
  audienceState: filled,
  canWatch: truthOrNull,
  canChat: truthOrNull,
  resumeAvailable: from(['resumeAvailable', 'canResume'], truthOrNull),
  liveRecordId,
  currentSessionId: filled,
  currentGeneration: intOrNull,
  resumeDeadline: intOrNull,
  pauseReason,
  playbackSourceVersion: intOrNull,
  mediaHealth: filled,
  publisherSessionStatus,
  roomAvailability: filled,
  publishIntent: filled,
  sourceMode: filled,
};

export const audienceStateChangedBody = record(watchingBody);
export interface ImLiveRoomAudienceStateChangedEnvelope
  extends Event,
    RecordOf<typeof audienceStateChangedBody> {
  readonly type: 'audience_state_changed';
  readonly state: string;
}

export const playbackSourceChangedBody = record({
  ...watchingBody,
  playbackSourceVersion: from(['playbackSourceVersion', 'streamVersion'], intOrNull),
});
export interface ImLiveRoomPlaybackSourceChangedEnvelope
  extends Event,
    RecordOf<typeof playbackSourceChangedBody> {
  readonly type: 'playback_source_changed';
  readonly state: string;
}

export const anchorPreemptedBody = record({
  preemptedSessionId: filled,
  preemptedGeneration: intOrNull,
  activeRecordId: filled,
  playbackRefreshRequired: orElse(truthOrNull, true),
  reason: filled,
});
/** The anchor goes on from another device. */
export interface ImLiveRoomAnchorPreemptedEnvelope extends Event, RecordOf<typeof anchorPreemptedBody> {
  readonly type: 'anchor_preempted';
  readonly activeSessionId: string;
}

export const moderationTypes = [
  'member_muted',
  'member_unmuted',
  'member_kicked',
  'live_moderator_add',
  'live_moderator_remove',
  'anchor_warned',
  'anchor_banned',
  'moderation_updated',
] as const;

export const moderationBody = record({ targetUserId: filled, punishText: filled, reason: filled });
export interface ImLiveRoomModerationEnvelope extends Event, RecordOf<typeof moderationBody> {
  readonly type: (typeof moderationTypes)[number];
  /** For the one it is about. */
  readonly text: string | null;
  readonly durationName: string | null;
  readonly permanent: boolean | null;
  readonly endTime: number | null;
  readonly fallback: string | null;
}

/** What everybody is told. */
export const publicNotice = ({ punishText }: ImLiveRoomModerationEnvelope): string | null => punishText;

/** What the one is told whom it is about. */
export const displayNotice = ({ text, fallback }: ImLiveRoomModerationEnvelope): string | null =>
  text ?? fallback;

export const noticeForViewer = (
  decision: ImLiveRoomModerationEnvelope,
  isSelfTarget: boolean,
): string | null => (isSelfTarget ? displayNotice(decision) : publicNotice(decision));

export const ticketTypes = [
  'ticket_activated',
  'ticket_charge_disabled',
  'monthly_ticket_changed',
  'preview_duration_changed',
  'ticket_free_grant_changed',
] as const;

export const ticketBody = record({
  ...attempt,
  recordId: from(['recordId', 'liveRecordId'], filled),
  playbackRefreshRequired: orElse(truthOrNull, false),
  previewRefreshRequired: orElse(truthOrNull, false),
  previewDurationSeconds: intOrNull,
  userId: filled,
});
export interface ImLiveRoomTicketEnvelope extends Event, RecordOf<typeof ticketBody> {
  readonly type: (typeof ticketTypes)[number];
}

export type ImLiveRoomEventEnvelope =
  | ImLiveRoomMetricsUpdatedEnvelope
  | ImLiveRoomStateChangedEnvelope
  | ImLiveRoomAudienceStateChangedEnvelope
  | ImLiveRoomPlaybackSourceChangedEnvelope
  | ImLiveRoomAnchorPreemptedEnvelope
  | ImLiveRoomModerationEnvelope
  | ImLiveRoomTicketEnvelope;

/** The anchor's record has changed and must be read again. It has no version, so it counts each time. */
export interface ImLiveRuntimeDirtyEnvelope extends ImLiveRoomEnvelopeFrame {
  readonly kind: 'event';
  readonly type: 'LIVE_RUNTIME_DIRTY';
  readonly liveRecordId: string;
}
