/*
 * Turns a room message of whichever kind into one flat event that the family rules can apply.
 * runtimeEventOf starts from fields that are all null, fills in what the message carries, and
 * settles its family, version and time. Metrics envelopes bring counts and top users, the other
 * envelopes go through stateIn, and the message without an envelope may bring both. Null must stay
 * distinct from 0 and false on the way, since `said` later drops null as nothing said.
 */
import {
  LiveObsAudienceState,
  LiveObsSessionStatus,
  LiveRoomEndConfirmation,
  LiveRoomIngestType,
  LiveRoomMediaHealth,
  LiveRoomPlaybackAvailability,
} from '@/core/network/api/live/live-room-states';
import type {
  ImLiveRoomAudienceStateChangedEnvelope,
  ImLiveRoomMetricsUpdatedEnvelope,
  ImLiveRoomPlaybackSourceChangedEnvelope,
  ImLiveRoomStateChangedEnvelope,
} from '@/shared/im/live-room/im-live-room-event-envelope';
import type { ImLiveRoomMetricsEvent } from '@/shared/im/live-room/im-live-room-metrics-event';
import type { LiveRoomRuntimeEvent, LiveRoomRuntimeEventFamily } from './live-room-runtime-event';

type StateEnvelope =
  | ImLiveRoomStateChangedEnvelope
  | ImLiveRoomAudienceStateChangedEnvelope
  | ImLiveRoomPlaybackSourceChangedEnvelope;

/** The messages that tell what a room is now. The last kind comes without an envelope. */
export type RuntimeMessage = ImLiveRoomMetricsUpdatedEnvelope | StateEnvelope | ImLiveRoomMetricsEvent;

/**
 * Words are looked up with their ending cut off, so the keys are bare: `room_state_changed` and
 * `room_state` both give roomState.
 */
const families = {
  metrics: 'metrics',
  room_state: 'roomState',
  audience_state: 'audienceState',
  playback_source: 'playbackSource',
  heat: 'heat',
  session: 'session',
  media_health: 'mediaHealth',
} as const;

/** By the service's word for a family, or for a change of it. */
export function familyOf(word: string | null): LiveRoomRuntimeEventFamily | null {
  const name = word?.trim().replace(/_(changed|updated)$/, '') ?? '';
  // Object.hasOwn keeps a word such as `constructor` from finding something inherited. Null, a
  // blank or an unknown word gives null, and the caller then picks the family.
  return Object.hasOwn(families, name) ? families[name as keyof typeof families] : null;
}

const silent = {
  recordId: null,
  sessionId: null,
  generation: null,
  onlineCount: null,
  peakOnlineCount: null,
  totalViews: null,
  heat: null,
  topUsers: null,
  liveStatus: null,
  roomStateText: null,
  pauseReason: null,
  sessionStatus: null,
  mediaHealth: null,
  availability: null,
  endConfirmation: null,
  ingestType: null,
  audienceState: null,
  canWatch: null,
  canChat: null,
  resumeAvailable: null,
  resumeDeadline: null,
  playbackSourceVersion: null,
};

export function runtimeEventOf(message: RuntimeMessage, now: number): LiveRoomRuntimeEvent {
  const common = {
    ...silent,
    roomId: message.roomId,
    pushAttemptId: message.pushAttemptId,
    credentialVersion: message.credentialVersion,
  };
  if ('command' in message) {
    const { onlineCount, peakOnlineCount, totalViews, displayHeat: heat, roomState, status } = message;
    const counts = { onlineCount, peakOnlineCount, totalViews, heat };
    // 0 is a count too: without a known family word, onlineCount 0 makes it metrics, while four
    // nulls make it roomState.
    const isCounting = Object.values(counts).some((count) => count !== null);
    const state = stateIn(message, roomState);
    // `liveStatus` comes after the spread state so that an explicit status wins, even 0. The time
    // uses || instead, so a sortValue of 0 falls back to `now`.
    return {
      ...common,
      ...counts,
      ...state,
      liveStatus: status ?? state.liveStatus,
      family: familyOf(message.eventFamily) ?? (isCounting ? 'metrics' : 'roomState'),
      version: message.eventVersion ?? 0,
      occurredAt: message.sortValue || now,
    };
  }
  const family = familyOf(message.type) ?? 'roomState';
  // Not every kind of envelope has this field. Null or 0 falls through to sentAt, then to `now`.
  const effectiveAt = 'effectiveAt' in message ? message.effectiveAt : null;
  const head = {
    ...common,
    family,
    version: message.eventVersion,
    occurredAt: effectiveAt || message.sentAt || now,
  };
  if (message.type === 'metrics_updated') {
    const { onlineCount, peakOnlineCount, totalWatchCount, displayHeat, topOnlineUsers } = message;
    const counts = { onlineCount, peakOnlineCount, totalViews: totalWatchCount, heat: displayHeat };
    return { ...head, ...counts, topUsers: topOnlineUsers };
  }
  // A change of how the pictures arrive has that as its state, which says nothing of the room's own.
  return { ...head, ...stateIn(message, family === 'mediaHealth' ? null : message.state) };
}

/**
 * `state` is passed apart from the message because the caller may withhold it; liveStatus and
 * roomStateText are then null, while the other fields are still read.
 */
const stateIn = (message: StateEnvelope | ImLiveRoomMetricsEvent, state: string | null) => ({
  recordId: message.liveRecordId,
  sessionId: message.currentSessionId,
  generation: message.currentGeneration,
  liveStatus: liveStatusOf(state),
  roomStateText: state,
  pauseReason: message.pauseReason,
  sessionStatus: LiveObsSessionStatus.fromApiOrNull(message.publisherSessionStatus),
  mediaHealth: LiveRoomMediaHealth.fromApiOrNull(message.mediaHealth),
  availability: LiveRoomPlaybackAvailability.fromApiOrNull(message.roomAvailability),
  endConfirmation: LiveRoomEndConfirmation.fromApiOrNull(message.publishIntent),
  ingestType: LiveRoomIngestType.fromApiOrNull(message.sourceMode),
  audienceState: LiveObsAudienceState.fromApiOrNull(message.audienceState),
  canWatch: message.canWatch,
  canChat: message.canChat,
  resumeAvailable: message.resumeAvailable,
  resumeDeadline: message.resumeDeadline ? new Date(message.resumeDeadline) : null,
  playbackSourceVersion: message.playbackSourceVersion,
});

/**
 * A row's index is the status it stands for, so the order of rows matters. Words are compared in
 * lower case without hyphens or underscores: `Anchor_Away` becomes `anchoraway` and gives 2.
 */
const liveStatusWords = [
  ['offline', 'off'],
  ['living', 'live', 'started', 'resumed', 'resume'],
  [
    'paused',
    'pause',
    'recovering',
    'reconnecting',
    'anchoraway',
    'anchorleave',
    'temporaryleave',
    'temporaryleft',
  ],
  ['ended', 'end', 'closed', 'stopped', 'stop'],
];

/** 0 offline, 1 living, 2 paused, 3 ended, by a word in any of its spellings, or by the number itself. */
export function liveStatusOf(state: string | null): number | null {
  const word = state?.trim().toLowerCase().replace(/[-_]/g, '') ?? '';
  const status = liveStatusWords.findIndex((words) => words.includes(word));
  if (status >= 0) return status;
  // Tests the state itself, because `word` has lost its minus: `-1` gives -1, not 1. Numbers
  // beyond 3 pass through unchanged.
  return /^[+-]?\d+$/.test(state?.trim() ?? '') ? Number(state) : null;
}
