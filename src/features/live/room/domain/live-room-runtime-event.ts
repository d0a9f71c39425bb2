/** One change of a live room, as a message told it. */
import type {
  LiveObsAudienceState,
  LiveObsSessionStatus,
  LiveRoomEndConfirmation,
  LiveRoomIngestType,
  LiveRoomMediaHealth,
  LiveRoomPlaybackAvailability,
} from '@/core/network/api/live/live-room-states';

/** What changes together and is numbered together. The number of the newest change says who is late. */
export type LiveRoomRuntimeEventFamily =
  'metrics' | 'roomState' | 'audienceState' | 'playbackSource' | 'heat' | 'session' | 'mediaHealth';

/** One of those in the room who have given most. */
export interface LiveRoomRuntimeTopOnlineUser {
  readonly userId: string;
  readonly nickName: string | null;
  readonly avatarUrl: string | null;
}

/** Null where the message says nothing. */
export interface LiveRoomRuntimeEvent {
  readonly roomId: string;
  readonly family: LiveRoomRuntimeEventFamily;
  /** Of the family; below 1 for none. */
  readonly version: number;
  /** In milliseconds since the epoch. */
  readonly occurredAt: number;

  /** Which broadcast, which sender and which of its attempts to send: the way to know what comes from a former one. */
  readonly recordId: string | null;
  readonly sessionId: string | null;
  readonly generation: number | null;
  readonly pushAttemptId: string | null;
  readonly credentialVersion: number | null;

  readonly onlineCount: number | null;
  readonly peakOnlineCount: number | null;
  readonly totalViews: number | null;
  readonly heat: number | null;
  readonly topUsers: readonly LiveRoomRuntimeTopOnlineUser[] | null;

  /** 0 offline, 1 living, 2 paused, 3 ended. */
  readonly liveStatus: number | null;
  readonly roomStateText: string | null;
  readonly pauseReason: string | null;
  readonly sessionStatus: LiveObsSessionStatus | null;
  readonly mediaHealth: LiveRoomMediaHealth | null;
  readonly availability: LiveRoomPlaybackAvailability | null;
  readonly endConfirmation: LiveRoomEndConfirmation | null;
  readonly ingestType: LiveRoomIngestType | null;
  readonly audienceState: LiveObsAudienceState | null;
  readonly canWatch: boolean | null;
  readonly canChat: boolean | null;
  readonly resumeAvailable: boolean | null;
  readonly resumeDeadline: Date | null;
  readonly playbackSourceVersion: number | null;
}
