import {
  type FieldReader,
  filled,
  firstOf,
  from,
  intOrNull,
  one,
  type RecordOf,
  record,
  textOrNull,
  trimmed,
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

/** Why and until when an anchor may not be live. */
export const LiveBanPromptDto = record({
  durationMinutes: intOrNull,
  durationName: textOrNull,
  endTime: parseBackendDateTime,
  /** A ban without an end. */
  permanent: (value) => intOrNull(value) === 1,
  punishId: filled,
  reason: textOrNull,
  startTime: parseBackendDateTime,
});
export type LiveBanPromptDto = RecordOf<typeof LiveBanPromptDto>;

/** The live room's flags also come as the word "yes"; null is no answer. */
export const looseFlagOrNull: FieldReader<boolean | null> = (value) => {
  if (value === null || typeof value === 'boolean') return value;
  if (typeof value === 'number') return value !== 0;
  return ['true', '1', 'yes'].includes(trimmed(value).toLowerCase());
};

const heartbeats = ['pushHeartbeatAt', 'pushHeartbeatTime', 'lastPushHeartbeatAt', 'mediaHeartbeatAt'];
const deadlines = [
  'resumeDeadline',
  'resumeDeadlineAt',
  'recoverDeadline',
  'recoveryDeadline',
  'resumeExpireAt',
];

const room = {
  roomId: filled,
  recordId: from(['recordId', 'liveRecordId', 'liverRecordId'], filled),
  userId: filled,
  name: textOrNull,
  coverImg: textOrNull,
  /** 0 offline, 1 living, 2 paused, 3 ended. */
  liveStatus: intOrNull,
  banned: intOrNull,
  banPromptDto: one(LiveBanPromptDto),
  notice: textOrNull,
  remark: textOrNull,
  config: textOrNull,
  category: intOrNull,
  roomTop: intOrNull,
  updateTime: parseBackendDateTime,
  serverUrl: textOrNull,
  pushCode: textOrNull,
  /** Its group at the messaging cloud. */
  channelId: filled,
  clientSessionId: filled,
  currentSessionId: firstOf(['currentSessionId', 'publisherSessionId'], filled),
  currentGeneration: firstOf(['currentGeneration', 'publisherGeneration'], intOrNull),
  publisherSession: LiveObsSessionStatus.fromApiOrNull,
  mediaHealth: LiveRoomMediaHealth.fromApiOrNull,
  roomState: LiveObsRoomState.fromApiOrNull,
  roomAvailability: LiveRoomPlaybackAvailability.fromApiOrNull,
  imChannelState: textOrNull,
  imChannelReady: looseFlagOrNull,
  publishReady: looseFlagOrNull,
  playbackReady: looseFlagOrNull,
  readinessVersion: intOrNull,
  audienceState: LiveObsAudienceState.fromApiOrNull,
  canWatch: looseFlagOrNull,
  canChat: looseFlagOrNull,
  resumeAvailable: looseFlagOrNull,
  playbackSourceVersion: intOrNull,
  accountPresence: LiveRoomLiveStatus.fromApiOrNull,
  publishIntent: LiveRoomEndConfirmation.fromApiOrNull,
  sourceMode: LiveRoomIngestType.fromApiOrNull,
  pauseReason: from(['pauseReason', 'stateReason', 'reason'], filled),
  resumeDeadline: from(deadlines, parseBackendDateTime),
  pushHeartbeatAt: from(heartbeats, parseBackendDateTime),
  preemptedSessionId: filled,
  preemptionReason: textOrNull,
};

/** An anchor's own room and what is needed to take up an interrupted broadcast. */
export const LiveUserLivingRoomData = record({
  ...room,
  tag,
  createTime: parseBackendDateTime,
  pushUrl: textOrNull,
  pullRtmpUrl: textOrNull,
  pullFlvUrl: textOrNull,
  pullM3u8Url: textOrNull,
  previewDurationSeconds: intOrNull,
  mediaHealthVersion: intOrNull,
  publisherPushAttemptId: filled,
  publisherCredentialVersion: intOrNull,
  startRequestNo: textOrNull,
});
export type LiveUserLivingRoomData = RecordOf<typeof LiveUserLivingRoomData>;

/** The same answer as those see it who only ask whether the anchor is live, without its addresses. */
export const LiveRoomInfo = record({
  ...room,
  startTime: from(['createTime'], parseBackendDateTime),
  endTime: from(['updateTime'], parseBackendDateTime),
});
export type LiveRoomInfo = RecordOf<typeof LiveRoomInfo>;

const tags = new Map([
  ['GAME', 1],
  ['游戏', 1],
  ['OUTDOOR', 2],
  ['户外', 2],
  ['APPEARANCE', 3],
  ['颜值', 3],
  ['LOOKS', 3],
  ['FINANCE', 4],
  ['财经', 4],
]);

function tag(value: unknown): number | null {
  return intOrNull(value) ?? tags.get(trimmed(value).toUpperCase()) ?? null;
}
