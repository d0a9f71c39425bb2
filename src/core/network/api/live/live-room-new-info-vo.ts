/*
 * Reads the full picture of a live room that a viewer gets on entering: the broadcast, its anchor,
 * state words, counters, ticket terms and the viewer's own rights. Nested objects go through `one`
 * with their own records, ticket options through `many`, and state words through the fromApi
 * readers, which give 'unknown' for a word they don't list. Flags come in two kinds: those on the
 * room itself may be null, while those in the nested records here fall back to false.
 */
import {
  type FieldReader,
  filled,
  int,
  intOrNull,
  many,
  one,
  type RecordOf,
  record,
  text,
  textOrNull,
  whole,
} from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import {
  LiveObsAudienceState,
  LiveObsRoomState,
  LiveObsSessionStatus,
  LiveRoomEndConfirmation,
  LiveRoomIngestType,
  LiveRoomLiveStatus,
  LiveRoomMediaHealth,
  LiveRoomPlaybackAvailability,
} from './live-room-states';
import { LiveTicketOptionDto } from './live-ticket-dto';
import { LiveUserLivingRoomData, looseFlagOrNull } from './live-user-living-room-data';

/**
 * Takes the three-state reader and folds null into false, so a missing right reads as not granted.
 * All arguments are passed on, which keeps it usable wherever a FieldReader is. Use
 * looseFlagOrNull instead where "not told" must differ from "no".
 */
const looseFlag: FieldReader<boolean> = (...field) => looseFlagOrNull(...field) ?? false;

/**
 * userId is null when the service sends a blank one, so check it before using it as a key.
 */
export const LiveRoomNewAnchorUserVO = record({
  userId: filled,
  nickName: textOrNull,
  /** "1" for a man, "0" for a woman. */
  sex: textOrNull,
  pic: textOrNull,
  level: intOrNull,
});
export type LiveRoomNewAnchorUserVO = RecordOf<typeof LiveRoomNewAnchorUserVO>;

/** What this viewer may see, and what speaks against it. */
export const LiveRoomViewerAccessVO = record({
  ticketEnabled: looseFlag,
  hasTicketPermission: looseFlag,
  /** Lets in without a ticket. */
  white: looseFlag,
  monthlyTicketUser: looseFlag,
  canPreview: looseFlag,
  previewDurationSeconds: int,
  remainingPreviewSeconds: int,
  recordId: text,
  kickedOut: looseFlag,
  black: looseFlag,
  banned: looseFlag,
  timeBanned: looseFlag,
});
export type LiveRoomViewerAccessVO = RecordOf<typeof LiveRoomViewerAccessVO>;

export const LiveRoomAnchorSocialVO = record({ isFollowing: looseFlag });
export type LiveRoomAnchorSocialVO = RecordOf<typeof LiveRoomAnchorSocialVO>;

/**
 * A missing hasRecordPermission and an explicit refusal both read as false here.
 */
export const LiveRoomUserPermissionVO = record({
  encryptEnabled: looseFlag,
  encryptRequired: looseFlag,
  hasEncryptPermission: looseFlag,
  hasRecordPermission: looseFlag,
});
export type LiveRoomUserPermissionVO = RecordOf<typeof LiveRoomUserPermissionVO>;

/**
 * A room as somebody finds it who comes in. What events can change later carries the number of the last one, so that
 * an older event is known for what it is.
 */
export const LiveRoomNewInfoVO = record({
  roomId: filled,
  liveRoom: one(LiveUserLivingRoomData),
  anchorUser: one(LiveRoomNewAnchorUserVO),
  accountPresence: LiveRoomLiveStatus.fromApi,
  publisherSession: LiveObsSessionStatus.fromApi,
  mediaHealth: LiveRoomMediaHealth.fromApi,
  roomState: LiveObsRoomState.fromApi,
  roomAvailability: LiveRoomPlaybackAvailability.fromApi,
  // Exact spelling counts: 'CONFIRMED' gives 'confirmed', while 'x' or 'confirmed' in lower case
  // is first 'unknown' and then 'none'. A garbled word therefore can't pass for the anchor's
  // consent.
  publishIntent: (value) => {
    const intent = LiveRoomEndConfirmation.fromApi(value);
    // This also takes 'unknown' out of the field's type, so callers have three cases to handle,
    // unlike with mediaHealth or roomState.
    return intent === 'unknown' ? 'none' : intent;
  },
  sourceMode: LiveRoomIngestType.fromApi,
  audienceState: LiveObsAudienceState.fromApi,
  channelId: textOrNull,
  imChannelState: textOrNull,
  imChannelReady: looseFlagOrNull,
  publishReady: looseFlagOrNull,
  playbackReady: looseFlagOrNull,
  readinessVersion: intOrNull,
  canWatch: looseFlagOrNull,
  canChat: looseFlagOrNull,
  resumeAvailable: looseFlagOrNull,
  resumeDeadline: parseBackendDateTime,
  liveRecordId: filled,
  playbackSourceVersion: intOrNull,
  currentSessionId: textOrNull,
  currentGeneration: intOrNull,

  onlineCount: whole,
  peakOnlineCount: whole,
  totalViews: whole,
  displayHeat: whole,
  metricsVersion: whole,
  roomStateVersion: whole,
  heatVersion: whole,
  sessionVersion: whole,
  mediaHealthVersion: whole,
  audienceStateVersion: whole,
  playbackSourceEventVersion: whole,

  durationMinutes: whole,
  ticketEnabled: whole,
  payAssetCode: text,
  payAssetName: text,
  payAssetAmount: whole,
  diamondPrice: whole,
  typeCode: text,
  validDurationSeconds: whole,
  monthlyTicketConfigId: text,
  monthlyTicketVersion: whole,
  ticketOptions: many(LiveTicketOptionDto),

  clubName: textOrNull,
  clubLevel: intOrNull,
  themeColor: textOrNull,
  badgeThemeId: textOrNull,
  viewerAccess: one(LiveRoomViewerAccessVO),
  anchorSocial: one(LiveRoomAnchorSocialVO),
  userPermission: one(LiveRoomUserPermissionVO),
});
/**
 * ticketEnabled is a number here but a boolean inside viewerAccess. Likewise playbackSourceVersion
 * may be null, while playbackSourceEventVersion is a plain number like the other event versions.
 */
export type LiveRoomNewInfoVO = RecordOf<typeof LiveRoomNewInfoVO>;
