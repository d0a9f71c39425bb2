/**
 * The service's second way to run a broadcast: it opens, continues, checks and ends the record of one, and grants one
 * device the control over it. What it answers decides about money and a running picture, so that a record with a field
 * in another type than its own is refused whole.
 */
import { isJsonObject } from '../../../json/json-object';
import { type FieldReader, one, type RecordOf, type RecordReader, record } from '../../../json/record';
import { provide } from '../../../state/provider';
import { missing, objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import {
  controlStatus,
  flag,
  int,
  type LiveRecordSourceModeV2,
  recordState,
  sourceMode,
  text,
  textOrNull,
} from './runtime-v2-fields';

export type { LiveControlStatusV2, LiveRecordSourceModeV2, LiveRecordStateV2 } from './runtime-v2-fields';

/** Fields that the service owes in every answer, although nobody here reads on. */
function withChecked<T>(checked: RecordReader<unknown>, read: RecordReader<T>): RecordReader<T> {
  return {
    fromJson(json) {
      checked.fromJson(json);
      return read.fromJson(json);
    },
  };
}

function needed<T>(message: string, reader: RecordReader<T>): FieldReader<T> {
  return (value) => {
    if (!isJsonObject(value)) throw new TypeError(message);
    return reader.fromJson(value);
  };
}

/** An open broadcast as everybody may see it, with what this viewer may do there. */
export const LiveRuntimeSnapshotV2 = withChecked(
  record({ canPurchaseTicket: flag, serverTime: text }),
  record({
    roomId: text,
    liveRecordId: text,
    liveState: recordState,
    sourceMode,
    title: text,
    coverUrl: text,
    category: int,
    channelId: textOrNull,
    playbackStreamName: textOrNull,
    playbackUrl: textOrNull,
    canWatch: flag,
    canChat: flag,
    canGift: flag,
    ticketEnabled: flag,
    ticketEntitled: flag,
    ticketWhitelisted: flag,
    previewRemainingSeconds: int,
  }),
);
export type LiveRuntimeSnapshotV2 = RecordOf<typeof LiveRuntimeSnapshotV2>;

const MobilePublishCredentialV2 = withChecked(
  record({ promotionPending: flag }),
  record({ streamName: text, pushUrl: text }),
);
const ObsPublishCredentialV2 = record({ streamName: text, serverUrl: text, streamKey: text });

/** What lets one device send the picture and command the broadcast. Its token and addresses are secrets. */
export const LiveControlGrantV2 = withChecked(
  record({ credentialRemainingMillis: int }),
  record({
    liveRecordId: text,
    /** Null when the device has it already. */
    controlToken: textOrNull,
    controlTokenId: text,
    previousControlTokenId: textOrNull,
    controlStatus,
    sourceMode,
    mobilePublishCredential: one(MobilePublishCredentialV2),
    obsPublishCredential: one(ObsPublishCredentialV2),
  }),
);
export type LiveControlGrantV2 = RecordOf<typeof LiveControlGrantV2>;

const opened = (missingRecord: string) =>
  record({
    /** "CREATED" for a new broadcast; any other word says what stands in the way. */
    resultType: text,
    activeRecord: needed(missingRecord, LiveRuntimeSnapshotV2),
    controlGrant: one(LiveControlGrantV2),
  });
export const StartLiveRecordResultV2 = opened('Runtime v2 开播结果缺少 activeRecord');
export type StartLiveRecordResultV2 = RecordOf<typeof StartLiveRecordResultV2>;
export const ContinueLiveRecordResultV2 = opened('Runtime v2 继续结果缺少 activeRecord');
export type ContinueLiveRecordResultV2 = RecordOf<typeof ContinueLiveRecordResultV2>;

export const LiveRecordSummaryV2 = withChecked(
  record({
    pausedDurationSeconds: int,
    interruptedDurationSeconds: int,
    pausedCount: int,
    interruptedCount: int,
  }),
  record({
    publishedAt: textOrNull,
    liveDurationSeconds: int,
    viewerCount: int,
    peakOnlineCount: int,
    totalViews: int,
    newFollowers: int,
    gifterCount: int,
    giftIncome: int,
    ticketRevenue: int,
    ticketBuyerCount: int,
  }),
);
export type LiveRecordSummaryV2 = RecordOf<typeof LiveRecordSummaryV2>;

export const StopLiveRecordResultV2 = withChecked(
  record({ liveState: recordState }),
  record({
    summary: needed('Runtime v2 下播结果缺少 summary', LiveRecordSummaryV2),
    liveRecordId: text,
    endedReason: text,
    endedAt: text,
  }),
);
export type StopLiveRecordResultV2 = RecordOf<typeof StopLiveRecordResultV2>;

/** The new device has taken its wish back, or had been let in a moment before. */
export interface CancelTakeoverResultV2 {
  readonly resultType: 'CANCELLED' | 'ALREADY_ACTIVATED';
  readonly cancelled: boolean;
}
const CancelTakeover = record({ resultType: text, cancelled: flag, controlStatus, liveRecordId: text });

export const CancelTakeoverResultV2: RecordReader<CancelTakeoverResultV2> = {
  fromJson(json) {
    const { resultType, cancelled, controlStatus } = CancelTakeover.fromJson(json);
    if (resultType === 'CANCELLED' && cancelled && controlStatus === 'NONE') return { resultType, cancelled };
    if (resultType === 'ALREADY_ACTIVATED' && !cancelled && controlStatus === 'ACTIVE')
      return { resultType, cancelled };
    throw new TypeError('Runtime v2 取消接管结果字段不一致');
  },
};

/** The anchor's own broadcast, and whether the asking device holds it. */
export const AnchorCurrentLiveResultV2 = record({
  /** Null when none is open. */
  snapshot: one(LiveRuntimeSnapshotV2),
  controlStatus,
  controlTokenId: textOrNull,
  sourceMode: (value, json, key) => (textOrNull(value) === null ? null : sourceMode(value, json, key)),
  publishStreamName: textOrNull,
});
export type AnchorCurrentLiveResultV2 = RecordOf<typeof AnchorCurrentLiveResultV2>;

interface Command {
  /** The same for each attempt at one command, which the service then carries out once. */
  readonly requestNo?: string;
  readonly controlToken?: string | null;
}
interface OnRecord extends Command {
  readonly liveRecordId: string;
}

export interface StartLiveRecordV2 {
  readonly roomId: string;
  readonly title: string;
  readonly coverUrl: string;
  readonly category: number;
  readonly sourceMode: LiveRecordSourceModeV2;
  /** Ends the open broadcast first. */
  readonly restartCurrent: boolean;
}
export interface ContinueLiveRecordV2 {
  readonly liveRecordId: string;
  /** The anchor has agreed to take the broadcast from another device. */
  readonly takeoverConfirmed: boolean;
  readonly sourceMode: LiveRecordSourceModeV2;
}

const command = {
  headers: ({ requestNo, controlToken }: Command) => ({
    ...(requestNo && { 'X-Request-No': requestNo }),
    ...(controlToken && { 'X-Live-Control-Token': controlToken }),
  }),
  flags: () => ({ disableBusinessCache: true }),
};

const answer = <T>(label: string, emptied: string, reader: RecordReader<T>) => ({
  read: objectOr(`Runtime v2 ${label} 响应不是对象`, reader),
  empty: missing(`Runtime v2 ${emptied}响应 data 为空`),
});

const rows = {
  start: post('/p/live/runtime/v2/records/start', {
    ...command,
    ...answer('start', '开播', StartLiveRecordResultV2),
    body: (ask: StartLiveRecordV2 & Command) => ({
      roomId: ask.roomId,
      title: ask.title,
      coverUrl: ask.coverUrl,
      category: ask.category,
      sourceMode: ask.sourceMode,
      restartCurrent: ask.restartCurrent,
      ticketPriceTierId: null,
    }),
  }),
  continueLive: post('/p/live/runtime/v2/records/{liveRecordId}/continue', {
    ...command,
    ...answer('continue', '继续直播', ContinueLiveRecordResultV2),
    body: ({ takeoverConfirmed, sourceMode }: ContinueLiveRecordV2 & Command) => ({
      takeoverConfirmed,
      sourceMode,
    }),
  }),
  /** Has the service look at once whether the picture arrives. */
  requestMediaCheck: post('/p/live/runtime/v2/records/{liveRecordId}/media-check', {
    ...command,
    ...answer('media-check', '媒体核验', AnchorCurrentLiveResultV2),
    headers: ({ controlToken }: OnRecord) => command.headers({ controlToken }),
  }),
  cancelTakeover: post('/p/live/runtime/v2/records/{liveRecordId}/takeover/cancel', {
    ...command,
    ...answer('takeover-cancel', '取消接管', CancelTakeoverResultV2),
    headers: (ask: OnRecord) => command.headers(ask),
  }),
  stop: post('/p/live/runtime/v2/records/{liveRecordId}/stop', {
    ...command,
    ...answer('stop', '下播', StopLiveRecordResultV2),
    headers: (ask: OnRecord) => command.headers(ask),
  }),
  getAnchorCurrent: get('/p/live/runtime/v2/anchors/me/current', {
    ...command,
    ...answer('anchor-current', '主播当前记录', AnchorCurrentLiveResultV2),
    headers: ({ controlToken }: Pick<Command, 'controlToken'>) => command.headers({ controlToken }),
  }),
  /** Null when the room has no open broadcast. */
  getRoomSnapshot: get('/p/live/runtime/v2/rooms/{roomId}/snapshot', {
    read: objectOr('Runtime v2 room-snapshot 响应不是对象', LiveRuntimeSnapshotV2),
  }),
};

export type LiveRecordRuntimeV2Api = ApiOf<typeof rows>;

export const liveRecordRuntimeV2ApiProvider = provide(
  'liveRecordRuntimeV2ApiProvider',
  (ref): LiveRecordRuntimeV2Api => apiOf(ref, rows),
  { keep: 'app' },
);
