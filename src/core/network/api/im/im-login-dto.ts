import { isJsonObject } from '../../../json/json-object';
import {
  filled,
  flagOrNull,
  int,
  intOrNull,
  many,
  type RecordOf,
  record,
  text,
  textOrNull,
  trimmed,
} from '../../../json/record';
import {
  LiveObsRoomState,
  LiveObsSessionStatus,
  LiveRoomEndConfirmation,
  LiveRoomIngestType,
  LiveRoomLiveStatus,
  LiveRoomMediaHealth,
  LiveRoomPlaybackAvailability,
} from '../live/live-room-states';

/** One of those in a room who have given most. */
export const ImLiveRoomTopOnlineUser = record({ userId: trimmed, nickName: filled, avatarUrl: filled });
export type ImLiveRoomTopOnlineUser = RecordOf<typeof ImLiveRoomTopOnlineUser>;

/** Whoever has no id is nobody. */
export const readTopOnlineUsers = (value: unknown): readonly ImLiveRoomTopOnlineUser[] =>
  many(ImLiveRoomTopOnlineUser)(value).filter(({ userId }) => userId !== '');

/** A room at the moment in which somebody came in, to which its events are then added. */
export const ImLoginRuntimeSnapshotDto = record({
  roomId: trimmed,
  liveRecordId: filled,
  anchorUserId: filled,
  liveStatus: intOrNull,
  stateReason: filled,
  accountPresence: LiveRoomLiveStatus.fromApi,
  publisherSession: LiveObsSessionStatus.fromApi,
  mediaHealth: LiveRoomMediaHealth.fromApi,
  roomState: LiveObsRoomState.fromApi,
  roomAvailability: LiveRoomPlaybackAvailability.fromApi,
  publishIntent: LiveRoomEndConfirmation.fromApi,
  sourceMode: LiveRoomIngestType.fromApi,
  currentSessionId: filled,
  currentGeneration: intOrNull,
  onlineCount: int,
  peakOnlineCount: int,
  totalViews: int,
  displayHeat: int,
  topOnlineUsers: readTopOnlineUsers,
  metricsVersion: int,
  roomStateVersion: int,
  heatVersion: int,
  sessionVersion: int,
  mediaHealthVersion: int,
  audienceStateVersion: int,
  playbackSourceEventVersion: int,
  updatedAt: intOrNull,
});
export type ImLoginRuntimeSnapshotDto = RecordOf<typeof ImLoginRuntimeSnapshotDto>;

/** What the messaging cloud knows the user by, and, for who enters a room, what they find there. */
export const ImLoginDto = record({
  uid: text,
  token: text,
  nickName: textOrNull,
  provider: textOrNull,
  sdkAppId: intOrNull,
  userSig: textOrNull,
  /** In seconds since the epoch. */
  userSigExpireAt: intOrNull,
  avatarUrl: textOrNull,
  badgeUrl: textOrNull,
  /** The anchor of the club whose badge the user wears. */
  badgeClub: textOrNull,
  clubName: textOrNull,
  clubLevel: intOrNull,
  themeColor: textOrNull,
  anchorLevel: intOrNull,
  /** "1" for who keeps order in the room. */
  userType: textOrNull,
  /** One that doesn't say of which room is none. */
  runtimeSnapshot: (value) => {
    const snapshot = isJsonObject(value) ? ImLoginRuntimeSnapshotDto.fromJson(value) : null;
    return snapshot?.roomId ? snapshot : null;
  },
  ticketEnabled: flagOrNull,
  hasTicketPermission: flagOrNull,
  white: flagOrNull,
  previewDurationSeconds: intOrNull,
  remainingPreviewSeconds: intOrNull,
});
export type ImLoginDto = RecordOf<typeof ImLoginDto>;
