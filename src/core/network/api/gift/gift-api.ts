/*
 * Fetches the gifts that can be sent, sends one, and pages through those already sent. As in the
 * other API files, a table of rows says how each request is made and read, and `apiOf` turns it
 * into the client behind the provider. Sending is the delicate one: it is marked `happensOnce`,
 * and its answer may be a full object or a bare flag, which `GiftSendResponseDto` brings to one
 * shape.
 */
import { isJsonObject } from '../../../json/json-object';
import {
  each,
  flag,
  int,
  intOr,
  many,
  type RecordOf,
  record,
  textOrNull,
  trimmed,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import { AssetBalanceSnapshotDto } from '../asset/asset-balance-snapshot-dto';
import type { MadeAgain } from '../call-number';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { readGiftCategories } from './gift-category-dto';

export interface SendGiftSaveReqVo extends MadeAgain {
  readonly liveRoomId: string;
  readonly liveRecordId: string | null;
  readonly receiverId: string;
  readonly giftId: string;
  readonly count: number;
}

const SentGift = record({
  success: flag,
  transactionId: textOrNull,
  /** What the sender's accounts hold afterwards. */
  balanceSnapshots: many(AssetBalanceSnapshotDto),
});
export type GiftSendResponseDto = RecordOf<typeof SentGift>;

/** An answer that is no object is the success flag alone. */
export const GiftSendResponseDto = {
  // The text '0' is wrapped as `{ success: '0' }` and comes out as false, with no snapshots.
  fromRaw: (data: unknown): GiftSendResponseDto =>
    SentGift.fromJson(isJsonObject(data) ? data : { success: data }),
};

/** A gift that the user has sent, and to whom. */
export const GiftReceiveRecordVo = record({
  id: trimmed,
  objectId: trimmed,
  objectNickname: trimmed,
  objectPic: trimmed,
  giftId: trimmed,
  giftName: trimmed,
  coverImgUrl: trimmed,
  giftCount: int,
  price: int,
  sendTime: trimmed,
  /** Tickets stand in the same list. */
  recordType: trimmed,
});
export type GiftReceiveRecordVo = RecordOf<typeof GiftReceiveRecordVo>;

const GiftReceiveRecordPage = record({
  records: each(GiftReceiveRecordVo),
  total: int,
  size: intOr(10),
  current: intOr(1),
});
export type GiftReceiveRecordPageVo = RecordOf<typeof GiftReceiveRecordPage>;

interface RecordsAsked {
  readonly current: number;
  readonly size: number;
  readonly startTime: string | null;
  readonly endTime: string | null;
}

const rows = {
  getGiftCategoryList: get('/p/gift/category/list', {
    query: ({ anchorId }: { anchorId: string }) => ({ anchorId }),
    read: readGiftCategories,
    // Null holds no categories, so an answer without data has the same shape as any other, with
    // empty lists.
    empty: () => readGiftCategories(null),
  }),
  sendGift: post('/p/gift/send', {
    body: ({ liveRoomId, liveRecordId, receiverId, giftId, count }: SendGiftSaveReqVo) => ({
      liveRoomId,
      liveRecordId,
      receiverId,
      giftId,
      count,
      source: 1,
    }),
    digits: ['liveRoomId', 'receiverId', 'giftId'],
    headers: () => ({ 'X-API-Version': '1.2.0' }),
    happensOnce: true,
    read: GiftSendResponseDto.fromRaw,
    // An answer without data doesn't confirm the gift, so it counts as not sent.
    empty: () => GiftSendResponseDto.fromRaw(false),
  }),
  pageSendGiftRecords: post('/p/gift/record/send/page', {
    // The paging goes into the query, while the time range goes into the body.
    query: ({ current, size }: RecordsAsked) => ({ total: 0, size, current }),
    body: ({ startTime, endTime }) => ({ giftName: '', startTime, endTime }),
    read: (data) => GiftReceiveRecordPage.fromJson(isJsonObject(data) ? data : {}),
    // There is no page to read here, so the size and number that were asked for are given back
    // with an empty list.
    empty: ({ current, size }): GiftReceiveRecordPageVo => ({ records: [], total: 0, size, current }),
  }),
};

export type GiftApi = ApiOf<typeof rows>;

export const giftApiProvider = provide('giftApiProvider', (ref): GiftApi => apiOf(ref, rows), {
  keep: 'app',
});
