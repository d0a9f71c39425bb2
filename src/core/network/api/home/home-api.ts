import { isJsonObject } from '../../../json/json-object';
import {
  each,
  filled,
  from,
  orElse,
  type RecordOf,
  record,
  strictInt,
  strictText,
  trimmed,
  whole,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { Page } from '../../page';
import { listOr } from '../answer-shapes';
import { type ApiOf, apiOf, get } from '../endpoint';

/** A banner of the home page, or a picture for the splash, with where a tap on it leads. */
export const IndexImgDto = record({
  imgUrl: orElse(strictText, ''),
  seq: orElse(strictInt, 0),
  uploadTime: orElse(strictText, ''),
  type: orElse(strictInt, -1),
  /** 0 for a banner, 3 for the splash. */
  imgType: orElse(strictInt, 0),
  relation: filled,
  link: strictText,
  title: strictText,
  /** The name of a `BusinessType`. */
  businessType: strictText,
  openMode: orElse(strictInt, 0),
  /** JSON with further settings of the link. */
  extra: strictText,
  extraVersion: orElse(strictInt, 1),
});
export type IndexImgDto = RecordOf<typeof IndexImgDto>;

/** A living room in the home page's list. Lists of other origins call some of its fields otherwise. */
export const HomeLiveRoomDto = record({
  roomId: trimmed,
  anchorUserId: from(['anchorUserId', 'userId'], trimmed),
  roomName: from(['roomName', 'name'], trimmed),
  coverImg: from(['coverImg', 'feedsImg', 'shareImg'], trimmed),
  anchorNickName: from(['anchorNickName', 'nickName'], trimmed),
  anchorAvatar: from(['anchorAvatar', 'pic'], trimmed),
  liveStatus: whole,
  tag: whole,
  tagName: trimmed,
  category: whole,
  notice: trimmed,
  roomTop: whole,
  heat: from(['heat', 'onlineCount'], whole),
  updateTime: (value) => parseBackendDateTime(trimmed(value)),
});
export type HomeLiveRoomDto = RecordOf<typeof HomeLiveRoomDto>;

/** What live rooms can be about. */
export const HomeLiveTypeOptionDto = record({
  code: from(['dictCode', 'dictcode'], liveTypeCode),
  label: from(['dictLabel', 'dictlabel'], trimmed),
});
export type HomeLiveTypeOptionDto = RecordOf<typeof HomeLiveTypeOptionDto>;

/** Rooms are asked for by this number, so one that can't be read must not pass for another. */
function liveTypeCode(value: unknown): number {
  const code = Number(trimmed(value));
  if (!Number.isSafeInteger(code) || code < 0 || String(code) !== trimmed(value))
    throw new TypeError(`LIVE_TYPE dictCode 非数字: ${value}`);
  return code;
}

interface Asked {
  readonly current: number;
  readonly size: number;
  readonly category?: number | undefined;
}

const rows = {
  getIndexImgs: get('/indexImgs', {
    query: (ask: { imgType: number }) => ask,
    read: listOr('getIndexImgs: data 为空或不是数组', IndexImgDto),
    empty: () => [],
  }),
  getHomeLiveRooms: get('/p/live/liveRoom/homePage', {
    query: ({ current, size, category }: Asked) => ({ current, size, category, liveStatus: 1 }),
    read: (data, { current, size }) => {
      const page = isJsonObject(data) ? data : {};
      return Page.of(each(HomeLiveRoomDto)(page.records), { total: whole(page.total), size, current });
    },
    empty: () => Page.of<HomeLiveRoomDto>([], { total: 0, size: 10, current: 1 }),
  }),
  getHomeLiveTypeOptions: get('/p/live/liveRoom/liveTypes', {
    read: listOr('getHomeLiveTypeOptions: data 为空或不是数组', HomeLiveTypeOptionDto),
    empty: () => [],
  }),
};

export type HomeApi = ApiOf<typeof rows>;

export const homeApiProvider = provide('homeApiProvider', (ref): HomeApi => apiOf(ref, rows), {
  keep: 'app',
});
