/*
 * Describes the fan club endpoints as a table of rows, from which `apiOf` builds the client that
 * the provider hands out. A row says how an ask becomes a path, a query or a body, and how the
 * answer's `data` is read; the `{anchorId}` in a path is filled from the ask. The reading is left
 * to the records in `fan-club-dto`, with small helpers here for answers whose shape varies.
 * Joining and renewing share one set of options, as they send the same fields and read the same
 * order back.
 */
import { isJsonObject } from '../../../json/json-object';
import { int, many, type RecordReader } from '../../../json/record';
import { provide } from '../../../state/provider';
import { missing, objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import {
  FanClubClubLevelItemDto,
  FanClubClubRankItemDto,
  FanClubDashboardDto,
  FanClubDataTabDto,
  FanClubHomeDto,
  FanClubJoinOrderDto,
  FanClubLevelTabDto,
  FanClubLiveRoomPanelDto,
  FanClubManageCurrentRankDto,
  FanClubMemberPageDto,
  FanClubMyItemDto,
  FanClubRankPageDto,
  FanClubSettingsTabDto,
} from './fan-club-dto';

interface OfAnchor {
  readonly anchorId: string;
}

interface Joining extends OfAnchor {
  readonly tierId: string;
  /** Made by the caller for each attempt, so that one that is sent again costs nothing more. */
  readonly requestNo: string;
  /** Where the user was when they decided. */
  readonly joinLiveRoomId?: string | null;
  readonly joinLiveRecordId?: string | null;
}

const SUPPORTERS = 2;

/** An answer without an order says nothing of whether it is paid. */
const joining = (name: string) => ({
  happensOnce: true as const,
  // Lists the fields one by one, so anything else that the caller's object carries isn't sent. A
  // null room or record id becomes undefined, the same as one that was left out.
  body: (ask: Joining) => ({
    anchorId: ask.anchorId,
    tierId: ask.tierId,
    requestNo: ask.requestNo,
    joinLiveRoomId: ask.joinLiveRoomId ?? undefined,
    joinLiveRecordId: ask.joinLiveRecordId ?? undefined,
  }),
  digits: ['anchorId', 'tierId', 'joinLiveRoomId', 'joinLiveRecordId'],
  read: objectOr(`${name}: data 为空或不是对象`, FanClubJoinOrderDto),
  empty: missing(`${name}: data 为空或不是对象`),
});

/**
 * Gives only `read`, so that a row can spread it next to its own `query`. The name goes into the
 * error's message and tells which call got the wrong shape.
 */
function managed<T>(name: string, reader: RecordReader<T>) {
  return { read: objectOr(`${name}: data 不是对象`, reader) };
}

function clubLevelsIn(data: unknown): readonly FanClubClubLevelItemDto[] {
  // The first name that holds something other than null or undefined wins, so `{ clubLevelList:
  // [], list: [a] }` gives an empty list. An answer that is no object is taken for the list
  // itself.
  const list = isJsonObject(data) ? (data.clubLevelList ?? data.list ?? data.items) : data;
  return many(FanClubClubLevelItemDto)(list);
}

function clearedCount(data: unknown): number {
  // Null, flags and objects stop here, before `int` could make a count of them. A number may also
  // come as text, so '3' passes.
  if (typeof data !== 'number' && typeof data !== 'string')
    throw new TypeError('clearExpiredMyFanClubs: data 不是数字');
  return int(data);
}

/** An anchor's club belongs to the anchor, whose id names it. */
const rows = {
  getHome: get('/p/live/fanClub/{anchorId}/home', managed('getHome', FanClubHomeDto)),
  joinFanClub: post('/p/live/fanClub/join', joining('joinFanClub')),
  renewFanClub: post('/p/live/fanClub/renew', joining('renewFanClub')),
  quitFanClub: post('/p/live/fanClub/quit', {
    sameWhenAskedAgain: true,
    body: ({ anchorId }: OfAnchor) => ({ anchorId }),
    digits: ['anchorId'],
  }),
  getMembers: get('/p/live/fanClub/{anchorId}/members', {
    ...managed('getMembers', FanClubMemberPageDto),
    // An empty keyword has to become undefined as null does, which is why this is `||`: with `??`
    // an empty one would stay in the query. Spaces are kept, so ' a ' is searched for as it was
    // typed.
    query: ({ pageNum, keyword }: { pageNum: number; keyword?: string | null }) => ({
      pageNum,
      pageSize: 20,
      keyword: keyword || undefined,
    }),
  }),
  getMyFanClubs: get('/p/live/fanClub/my', { read: many(FanClubMyItemDto), empty: () => [] }),
  /** Answers how many are gone. */
  clearExpiredMyFanClubs: post('/p/live/fanClub/my/clearExpired', { read: clearedCount, empty: () => 0 }),
  getClubLevels: get('/p/live/fanClub/club-levels', { read: clubLevelsIn, empty: () => [] }),
  /** Periods are 1 for the day, 2 for the week and 3 for the month. */
  queryRank: get('/p/live/fanClub/query/rank', {
    ...managed('queryRank', FanClubRankPageDto),
    // The path has no place for the anchor here, so the id travels in the query.
    query: ({ anchorId, periodType, pageNum }: OfAnchor & { periodType: number; pageNum: number }) => ({
      anchorId,
      rankType: SUPPORTERS,
      periodType,
      pageNum,
      pageSize: 20,
    }),
  }),
  getPlatformClubRank: get('/p/live/fanClub/manage/rank', {
    query: ({ periodType }: { periodType: number }) => ({ periodType }),
    read: many(FanClubClubRankItemDto),
    empty: () => [],
  }),
  getPlatformClubRankCurrent: get('/p/live/fanClub/manage/rank/current', {
    ...managed('getPlatformClubRankCurrent', FanClubManageCurrentRankDto),
    query: ({ anchorId, periodType }: OfAnchor & { periodType: number }) => ({ anchorId, periodType }),
  }),

  getDashboard: get(
    '/p/live/fanClub/manage/{anchorId}/dashboard',
    managed('getDashboard', FanClubDashboardDto),
  ),
  getManageDataTab: get(
    '/p/live/fanClub/manage/{anchorId}/data',
    managed('getManageDataTab', FanClubDataTabDto),
  ),
  getManageLevelTab: get(
    '/p/live/fanClub/manage/{anchorId}/club-levels',
    managed('getManageLevelTab', FanClubLevelTabDto),
  ),
  getManageSettingsTab: get(
    '/p/live/fanClub/manage/{anchorId}/settings',
    managed('getManageSettingsTab', FanClubSettingsTabDto),
  ),
  getLiveRoomPanel: get(
    '/p/live/fanClub/manage/{anchorId}/live-panel',
    managed('getLiveRoomPanel', FanClubLiveRoomPanelDto),
  ),
  saveSettings: post('/p/live/fanClub/manage/settings', {
    // The three settings go together, so a caller that changes one of them has to pass the present
    // values of the other two as well.
    body: (ask: OfAnchor & { clubName: string; clubNotice: string; badgeThemeId: string }) => ({
      anchorId: ask.anchorId,
      clubName: ask.clubName,
      clubNotice: ask.clubNotice,
      badgeThemeId: ask.badgeThemeId,
    }),
    digits: ['anchorId', 'badgeThemeId'],
  }),
  openFanClub: post('/p/live/fanClub/manage/open', { sameWhenAskedAgain: true }),
};

/**
 * Follows from the rows, so a new row shows up here without further work.
 */
export type FanClubApi = ApiOf<typeof rows>;

export const fanClubApiProvider = provide('fanClubApiProvider', (ref): FanClubApi => apiOf(ref, rows), {
  keep: 'app',
});
