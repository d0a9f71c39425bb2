/*
 * Covers ticketed live rooms from both sides: viewers' purchases and permissions, and anchors'
 * configs, free entry and sales figures. A call's arguments pass through its row's `query` or
 * `body`, which trims values, drops blanks and may throw before anything is sent. The answer then
 * goes through `read`, while `empty` decides what absent data means: an error where a value is
 * essential, an empty list or result where nothing is a fair answer. apiOf builds the public
 * methods from these rows.
 */
import { isJsonObject } from '../../../json/json-object';
import { each, filled } from '../../../json/record';
import { provide } from '../../../state/provider';
import { missing, objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post, remove } from '../endpoint';
import { pagesOf } from '../pages-of';
import {
  LiveTicketConfigDto,
  LiveTicketFreeDurationOptionDto,
  LiveTicketFreeGrantBatchResDto,
  LiveTicketFreeUserCandidateDto,
  LiveTicketFreeUserDto,
  LiveTicketPermissionDto,
  LiveTicketPreviewDurationDto,
  LiveTicketRoomSettingDto,
  LiveTicketSessionMonthlyStatisticsDto,
  LiveTicketSessionPaidUserDto,
  LiveTicketSessionTicketStatisticsDto,
} from './live-ticket-dto';

interface InRoom {
  readonly roomId: string;
}
interface InRecord extends InRoom {
  readonly liveRecordId: string;
}

interface Purchase extends InRecord {
  /** One of these two says which ticket. */
  readonly configId?: string | null;
  /**
   * If both this and configId are filled, both are sent.
   */
  readonly ticketTypeCode?: string | null;
  readonly monthlyTicketVersion?: number | null;
}

/** Whom a grant reaches: some users, or all candidates of a type that match a keyword. */
interface Grant {
  /**
   * Needed for a batch grant; a blank one throws, whereas saveFreeUser lets it be left out.
   */
  readonly freeDurationOptionId: string;
  readonly userIds?: readonly string[];
  readonly candidateType?: string;
  readonly keyword?: string | null;
}

/**
 * Spread into the rows that ask about one broadcast in a room, which add their own `read` and
 * `empty`.
 */
const ofRecord = { query: ({ roomId, liveRecordId }: InRecord) => ({ roomId, liveRecordId }) };
const ofRoom = { query: ({ roomId }: InRoom) => ({ roomId }) };
/**
 * Turns null, '' and '  ' alike into undefined, which JSON leaves out. The text '0' is kept, since
 * a non-empty string counts as true.
 */
const filledOrNone = (value: string | null | undefined) => value?.trim() || undefined;
/**
 * Trims before filtering, so [' 7 ', ' ', '7'] gives ['7', '7']: blanks go, order and duplicates
 * stay. A missing list counts as an empty one.
 */
const idsIn = (ids: readonly string[] = []) => ids.map((id) => id.trim()).filter(Boolean);

/**
 * Tests for emptiness without trimming, so callers must trim first or '  ' would pass.
 */
function needed(value: string | undefined, name: string): string {
  if (!value) throw new Error(`${name} 不能为空`);
  return value;
}

/**
 * Shared by the single-ticket and monthly lists, which differ in their path alone.
 */
const paidUsers = {
  ...pagesOf(LiveTicketSessionPaidUserDto, 50),
  // The size repeats the 50 given to pagesOf; change the two together.
  query: ({ roomId, current }: InRoom & { current: number }) => ({ roomId, current, size: 50 }),
};

/** Rooms that ask for a ticket: what viewers buy, and what their anchors set and earn. */
const rows = {
  getCurrentPreviewDuration: get('/p/app/live/ticket/current-preview-duration', {
    ...ofRecord,
    read: objectOr('getCurrentPreviewDuration: data 为空或不是对象', LiveTicketPreviewDurationDto),
    empty: missing('查询直播试看时长失败：data 为空'),
  }),
  getPermission: get('/p/app/live/ticket/permission', {
    ...ofRecord,
    read: objectOr('getPermission: data 为空或不是对象', LiveTicketPermissionDto),
    empty: missing('查询直播门票权限失败：data 为空'),
  }),
  /** Answers the order's number. */
  purchase: post('/p/app/live/ticket/purchase', {
    sameWhenAskedAgain: true,
    // Every check runs while the body is built, so a bad purchase throws before a request exists.
    // For example, ' 1 ' with configId ' ' and type 'SINGLE' sends roomId "1" and the type,
    // without a configId.
    body: (ask: Purchase) => {
      const roomId = needed(filledOrNone(ask.roomId), 'roomId');
      const liveRecordId = needed(filledOrNone(ask.liveRecordId), 'liveRecordId');
      const [configId, ticketTypeCode] = [filledOrNone(ask.configId), filledOrNone(ask.ticketTypeCode)];
      if (!configId && !ticketTypeCode) throw new Error('configId 与 ticketTypeCode 至少需要传入一个');
      // `??` drops null but keeps a version of 0, which `||` would lose.
      const monthlyTicketVersion = ask.monthlyTicketVersion ?? undefined;
      return { roomId, liveRecordId, configId, ticketTypeCode, monthlyTicketVersion };
    },
    read: filled,
    empty: missing('购买直播门票失败：data 为空'),
  }),

  /** What a room sells, or everything that an anchor could. */
  listConfigs: get('/p/app/live/ticket/configs', {
    query: ({ ticketTypeCode, roomId }: { ticketTypeCode?: string; roomId?: string }) => ({
      ticketTypeCode: filledOrNone(ticketTypeCode),
      roomId: filledOrNone(roomId),
    }),
    read: each(LiveTicketConfigDto),
    // No data means nothing is on offer, not a failure.
    empty: () => [],
  }),
  getRoomSetting: get('/p/app/live/ticket/room-setting', {
    ...ofRoom,
    read: objectOr('getRoomSetting: data 不是对象', LiveTicketRoomSettingDto),
  }),
  listFreeDurationOptions: get('/p/app/live/ticket/free-duration-options', {
    read: each(LiveTicketFreeDurationOptionDto),
    empty: () => [],
  }),
  listFreeUserCandidates: get('/p/app/live/ticket/free-user-candidates', {
    ...pagesOf(LiveTicketFreeUserCandidateDto, 50),
    query: ({
      current,
      keyword,
      candidateType,
    }: {
      current: number;
      keyword?: string | null;
      candidateType: string;
    }) => ({
      current,
      size: 50,
      keyword: filledOrNone(keyword),
      candidateType: filledOrNone(candidateType),
    }),
  }),
  listFreeUsers: get('/p/app/live/ticket/free-users', {
    ...pagesOf(LiveTicketFreeUserDto, 50),
    query: ({ current, size, keyword }: { current: number; size: number; keyword?: string | null }) => ({
      current,
      size,
      keyword: filledOrNone(keyword),
    }),
  }),
  saveFreeUser: post('/p/app/live/ticket/free-user', {
    // userId is trimmed and must not be blank; a blank duration is left out of the body.
    body: ({ userId, freeDurationOptionId }: { userId: string; freeDurationOptionId?: string | null }) => ({
      userId: needed(userId.trim(), 'userId'),
      freeDurationOptionId: filledOrNone(freeDurationOptionId),
    }),
  }),
  batchSaveFreeUsers: post('/p/app/live/ticket/free-user/batch', {
    sameWhenAskedAgain: true,
    // Users and candidate type may be given together, and then both are sent. At least one must
    // remain after trimming: userIds [' '] with type 'FAN' is valid and goes out without userIds,
    // but without the type it throws.
    body: (ask: Grant) => {
      const userIds = idsIn(ask.userIds);
      const candidateType = filledOrNone(ask.candidateType);
      const freeDurationOptionId = needed(ask.freeDurationOptionId.trim(), 'freeDurationOptionId');
      // Counts the cleaned ids, because a list of blanks would otherwise pass as a choice of
      // users.
      if (userIds.length === 0 && !candidateType)
        throw new Error('userIds 与 candidateType 至少需要传入一个');
      return {
        freeDurationOptionId,
        userIds: userIds.length > 0 ? userIds : undefined,
        candidateType,
        keyword: filledOrNone(ask.keyword),
      };
    },
    // An answer that isn't an object is read as {}, so the caller gets a result with default
    // fields instead of an error after the grant was accepted.
    read: (data) => LiveTicketFreeGrantBatchResDto.fromJson(isJsonObject(data) ? data : {}),
    empty: () => LiveTicketFreeGrantBatchResDto.fromJson({}),
  }),
  removeFreeUsers: remove('/p/app/live/ticket/free-user', {
    // Ends the call before a request when no usable id is left. `body` cleans the list again, so
    // blanks among real ids aren't sent either.
    skipIf: ({ userIds }: { userIds: readonly string[] }) => idsIn(userIds).length === 0,
    body: ({ userIds }) => ({ userIds: idsIn(userIds) }),
  }),

  listSessionTicketPaidUsers: get('/p/app/live/ticket/session-ticket-paid-users', paidUsers),
  listSessionMonthlyPaidUsers: get('/p/app/live/ticket/session-monthly-paid-users', paidUsers),
  getSessionTicketStatistics: get('/p/app/live/ticket/session-ticket-statistics', {
    ...ofRoom,
    read: objectOr('getSessionTicketStatistics: data 为空或不是对象', LiveTicketSessionTicketStatisticsDto),
    empty: missing('查询本场门票统计失败：data 为空'),
  }),
  getSessionMonthlyStatistics: get('/p/app/live/ticket/session-monthly-statistics', {
    ...ofRoom,
    read: objectOr('getSessionMonthlyStatistics: data 为空或不是对象', LiveTicketSessionMonthlyStatisticsDto),
    empty: missing('查询本场月票统计失败：data 为空'),
  }),
};

/**
 * Derived from the rows, so adding a row or changing its arguments changes this type too.
 */
export type LiveTicketApi = ApiOf<typeof rows>;

export const liveTicketApiProvider = provide(
  'liveTicketApiProvider',
  (ref): LiveTicketApi => apiOf(ref, rows),
  { keep: 'app' },
);
