/**
 * What the service says while it turns a text into picture cards. A reply without its identifier or with a picture
 * without a size is refused whole.
 */
import { isJsonObject } from '../../../json/json-object';
import { jsonParseBool } from '../../../json/json-readers';
import {
  caseOf,
  each,
  type FieldReader,
  filled,
  from,
  ifSent,
  int,
  intOr,
  intOrNull,
  type RecordOf,
  type RecordReader,
  record,
  trimmed,
} from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';

const taskStatusCodes = {
  processing: 'PROCESSING',
  partialReady: 'PARTIAL_READY',
  completed: 'COMPLETED',
  confirmed: 'CONFIRMED',
  failed: 'FAILED',
  cancelled: 'CANCELLED',
  expired: 'EXPIRED',
} as const;
export type CommunityTextImageTaskStatus = keyof typeof taskStatusCodes;
/**
 * A missing or unknown code counts as 'processing', so the task looks unfinished to whoever waits
 * for it.
 */
const statusOfCode = caseOf<CommunityTextImageTaskStatus>(taskStatusCodes, 'processing');

/**
 * These codes are in lower case, unlike those of the task status, and the reader for each table
 * changes the case to match. An entry in the wrong case would never be found.
 */
const eventTypeCodes = {
  accepted: 'accepted',
  matching: 'matching',
  rendering: 'rendering',
  initialBatchReady: 'initial_batch_ready',
  candidateBatchReady: 'candidate_batch_ready',
  partialFailed: 'partial_failed',
  completed: 'completed',
  confirmed: 'confirmed',
  failed: 'failed',
  cancelled: 'cancelled',
  /** Only keeps the stream alive. */
  heartbeat: 'heartbeat',
  snapshot: 'snapshot',
  unknown: 'unknown',
} as const;
export type CommunityTextImageEventType = keyof typeof eventTypeCodes;
/**
 * An event with a new name still reads, as 'unknown', and doesn't break the stream.
 */
const typeOfCode = caseOf<CommunityTextImageEventType>(eventTypeCodes, 'unknown');

/**
 * Trims and raises the case before the lookup, so " completed " finds COMPLETED.
 */
const status = (value: unknown) => statusOfCode(trimmed(value).toUpperCase());
/**
 * Stands in for the flag that the neighbouring records import, and trims a text before it is
 * parsed.
 */
const flag = (value: unknown) => jsonParseBool(typeof value === 'string' ? value.trim() : value);
/** Digits are milliseconds, also in a text. */
const moment = (value: unknown) => parseBackendDateTime(intOrNull(value) ?? value);

/**
 * A blank text counts as missing, while a number such as 1 is accepted. The message names the
 * field of the record, not the name in the JSON: a page with neither previewUrl nor url is
 * reported as previewUrl.
 */
const required: FieldReader<string> = (value, _, key) => {
  const found = filled(value);
  if (found === null) throw new Error(`文字生图响应缺少必填字段: ${key}`);
  return found;
};
/**
 * Zero and negative sizes are refused, and so is a text that is no number, since int turns it into
 * 0.
 */
const size: FieldReader<number> = (value, _, key) => {
  if (int(value) <= 0) throw new Error(`文字生图响应字段无效: ${key}`);
  return int(value);
};

/** The service may list them in any order. */
const sorted =
  <T>(reader: RecordReader<T>, place: (item: T) => number) =>
  (value: unknown): readonly T[] =>
    each(reader)(value).toSorted((a, b) => place(a) - place(b));

/** A record that reads whatever is no object as an empty one, and so fails at its first required field. */
function reply<T>({ fromJson }: RecordReader<T>): RecordReader<T> {
  // For a candidate, [] becomes {} and fails at candidateId. A record with no required field, such
  // as an event, reads as its defaults instead.
  return { fromJson: (json) => fromJson(isJsonObject(json) ? json : {}) };
}

/**
 * The three names for eventUrl are alternatives for one value. When none is filled it is null, and
 * watchEvents then builds the address from the generationId.
 */
export const CommunityTextImageGenerationCreatedDto = reply(
  record({
    generationId: required,
    status,
    candidatePageSize: int,
    /** Where the events are, if not at their usual address. */
    eventUrl: from(['eventUrl', 'eventPath', 'eventsUrl'], filled),
    expiresAt: moment,
  }),
);
export type CommunityTextImageGenerationCreatedDto = RecordOf<typeof CommunityTextImageGenerationCreatedDto>;

/**
 * Spread into both the snapshot and the event, so the two report progress alike; the candidate
 * page borrows just batchProcessing.
 */
const progress = {
  status,
  progress: from(['progress', 'percent'], int),
  successCount: int,
  batchProcessing: from(['batchProcessing', 'processing'], flag),
};

/**
 * Two positions with different uses: lastEventId lets watchEvents go on behind that event, and
 * nextCursor is what fetchCandidates takes as its cursor. One can't replace the other.
 */
export const CommunityTextImageGenerationSnapshotDto = reply(
  record({
    ...progress,
    generationId: required,
    candidatePageSize: int,
    failedCount: from(['failedCount', 'failureCount'], int),
    candidateCount: int,
    truncatedCount: int,
    hasMore: flag,
    lastEventId: from(['lastEventId', 'eventId'], filled),
    nextCursor: from(['nextCursor', 'cursor'], filled),
  }),
);
export type CommunityTextImageGenerationSnapshotDto = RecordOf<
  typeof CommunityTextImageGenerationSnapshotDto
>;

/**
 * Nothing is required here, so a heartbeat with hardly any content passes.
 */
export const CommunityTextImageEventDto = reply(
  record({
    ...progress,
    id: trimmed,
    // Lowers the case, the opposite of status, because the event codes are written that way.
    type: (value) => typeOfCode(trimmed(value).toLowerCase()),
    stage: filled,
    candidateCount: from(['candidateCount', 'availableCandidateCount'], int),
    failedCount: int,
    cursor: from(['cursor', 'nextCursor'], filled),
    /** Null when the event doesn't say. */
    hasMore: ifSent(flag),
  }),
);
export type CommunityTextImageEventDto = RecordOf<typeof CommunityTextImageEventDto>;

/**
 * A page without a number counts as page 1. Sorting is stable, so pages that share a number keep
 * the order in which they came.
 */
const CommunityTextImageCandidatePageDto = reply(
  record({
    pageNo: intOr(1),
    previewUrl: from(['previewUrl', 'url'], required),
    previewExpiresAt: moment,
    width: size,
    height: size,
  }),
);
export type CommunityTextImageCandidatePageDto = RecordOf<typeof CommunityTextImageCandidatePageDto>;

/** One way to set the text: a row of cards in one style. */
export const CommunityTextImageCandidateDto = reply(
  record({
    candidateId: required,
    isDefault: flag,
    pageCount: int,
    /** The text didn't fit. */
    truncated: flag,
    pages: sorted(CommunityTextImageCandidatePageDto, ({ pageNo }) => pageNo),
    templateName: trimmed,
  }),
);
export type CommunityTextImageCandidateDto = RecordOf<typeof CommunityTextImageCandidateDto>;

/**
 * The candidates are read strictly: one without its identifier, or with a page lacking a size,
 * makes the whole answer fail.
 */
export const CommunityTextImageCandidatePageResultDto = reply(
  record({
    candidatePageSize: int,
    candidates: each(CommunityTextImageCandidateDto),
    nextCursor: from(['nextCursor', 'cursor'], filled),
    hasMore: flag,
    batchProcessing: progress.batchProcessing,
  }),
);
export type CommunityTextImageCandidatePageResultDto = RecordOf<
  typeof CommunityTextImageCandidatePageResultDto
>;

/**
 * The mediaType stays a number, with 1 as default, which is also the image code for posts. Items
 * are placed by sort: 2, 0, 1 come out as 0, 1, 2, and equal values keep their order.
 */
const CommunityTextImageConfirmedMediaDto = reply(
  record({
    url: required,
    width: size,
    height: size,
    sort: from(['sort', 'order'], int),
    mediaType: intOr(1),
    duration: int,
    coverUrl: trimmed,
  }),
);

/** The pictures that stay, for a new post. */
export const CommunityTextImageConfirmationResultDto = reply(
  record({
    generationId: required,
    media: from(
      ['media', 'mediaList'],
      sorted(CommunityTextImageConfirmedMediaDto, ({ sort }) => sort),
    ),
  }),
);
export type CommunityTextImageConfirmationResultDto = RecordOf<
  typeof CommunityTextImageConfirmationResultDto
>;
