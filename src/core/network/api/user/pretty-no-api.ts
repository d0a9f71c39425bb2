/*
 * Lists the premium numbers on offer and those the user holds, and orders, pays for, renews and
 * wears them. Buying takes two calls in order: `purchase` answers an order number, and `pay` sends
 * that number back and reads the order. Identifiers stay text throughout, while prices and states
 * are read as numbers.
 */
import {
  each,
  type FieldReader,
  filled,
  type RecordOf,
  record,
  strictFlag,
  strictInt,
  strictReal,
  strictText,
  text,
  textOrNull,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import { objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { pagesOf } from '../pages-of';

/**
 * Only null or undefined from `strictFlag` turns into false. An error that it throws still goes
 * through, so this gives a default and doesn't make the reading lenient.
 */
const flagOrFalse: FieldReader<boolean> = (value, json, key) => strictFlag(value, json, key) ?? false;

/** A premium number that the user holds. */
export const PrettyNoAssetRes = record({
  assetId: textOrNull,
  prettyNoId: textOrNull,
  prettyNo: filled,
  /** 1 valid, from 2 on about to run out or past it. */
  assetStatus: strictInt,
  wearStatus: strictInt,
  effectiveTime: strictText,
  expireTime: strictText,
  expireTimeMillis: strictInt,
  graceExpireTime: strictText,
  gift: flagOrFalse,
});
export type PrettyNoAssetRes = RecordOf<typeof PrettyNoAssetRes>;

/** For how long and for how many diamonds a number can be had. */
export const PrettyNoPricingItemRes = record({
  pricingItemId: textOrNull,
  assetCode: strictText,
  packageCode: strictText,
  packageName: strictText,
  packageMonths: strictInt,
  salePrice: strictInt,
  originalPrice: strictInt,
  giftDays: strictInt,
  discountRate: strictReal,
});
export type PrettyNoPricingItemRes = RecordOf<typeof PrettyNoPricingItemRes>;

/**
 * Kept as plain fields rather than a record, so that the mall's item and the detail can both be
 * built from it. The detail adds `sourceType`; whatever is changed here changes in both.
 */
const offer = {
  id: textOrNull,
  prettyNo: filled,
  digits: strictInt,
  patternType: strictText,
  tagsJson: strictText,
  ruleId: textOrNull,
  saleStatus: strictInt,
  /** From 1 to 4 it is taken. */
  bizStatus: strictInt,
  shelfTime: strictText,
  unshelfTime: strictText,
  remark: strictText,
  sortOrder: strictInt,
  // Null stays null and isn't turned into an empty list, so whoever shows the prices has to handle
  // both.
  pricingItems: (value: unknown) => (value === null ? null : each(PrettyNoPricingItemRes)(value)),
};

export const PrettyNoMallItemRes = record(offer);
export type PrettyNoMallItemRes = RecordOf<typeof PrettyNoMallItemRes>;

export const PrettyNoDetailRes = record({ ...offer, sourceType: strictText });
export type PrettyNoDetailRes = RecordOf<typeof PrettyNoDetailRes>;

export const PrettyNoOrderRes = record({
  id: textOrNull,
  orderNo: strictText,
  userId: textOrNull,
  prettyNo: filled,
  bizType: strictText,
  packageCode: strictText,
  payableAmount: strictInt,
  assetCode: strictText,
  orderStatus: strictInt,
  payTime: strictText,
  expireTime: strictText,
});
export type PrettyNoOrderRes = RecordOf<typeof PrettyNoOrderRes>;

/**
 * Sent with `purchase`, `pay` and `renew`, so callers can't choose another currency. The fields of
 * the same name in the records above are read from the answer and don't depend on it.
 */
const assetCode = 'DIAMOND';

interface PageAsked {
  readonly current: number;
  readonly digits?: number;
  readonly keyword?: string;
}

/** The store of premium numbers. Buying is an order and its payment, both for diamonds. */
const rows = {
  getMyAssets: get('/p/user/pretty-no/assets', { read: each(PrettyNoAssetRes), empty: () => [] }),
  getMallPage: get('/p/user/pretty-no/mall/page', {
    // An empty `keyword` becomes undefined and so stays out of the address: page 1 with digits 6
    // and keyword '' asks for current=1&size=20&digits=6. `digits` is passed on as it is, so a 0
    // would not be dropped here. The page size is fixed, and callers only choose the page.
    query: ({ current, digits, keyword }: PageAsked) => ({
      current,
      size: 20,
      digits,
      keyword: keyword || undefined,
    }),
    ...pagesOf(PrettyNoMallItemRes),
  }),
  getMallDetail: get('/p/user/pretty-no/mall/{prettyNo}', {
    read: objectOr('Expected Map for PrettyNoDetailRes', PrettyNoDetailRes),
  }),
  /** Answers the order's number. */
  purchase: post('/p/user/pretty-no/orders/purchase', {
    happensOnce: true,
    // The id is a string because a long one, such as 1234567890123456789, is above 2^53 and would
    // be rounded as a number. No price is sent, just the pricing item that stands for it.
    body: ({ prettyNo, pricingItemId }: { prettyNo: string; pricingItemId: string }) => ({
      prettyNo,
      pricingItemId,
      assetCode,
    }),
    digits: ['pricingItemId'],
    read: text,
  }),
  pay: post('/p/user/pretty-no/orders/pay', {
    happensOnce: true,
    // `orderNo` is the text that `purchase` answered. The amount isn't sent; it can be read from
    // `payableAmount` in the order that comes back.
    body: ({ orderNo }: { orderNo: string }) => ({ orderNo, assetCode }),
    read: objectOr('Expected Map for PrettyNoOrderRes', PrettyNoOrderRes),
  }),
  /** Answers the order's number. */
  renew: post('/p/user/pretty-no/orders/renew', {
    happensOnce: true,
    // Names the held number by its `assetId`, not by `prettyNo` as `purchase` does, so it takes an
    // entry of `getMyAssets`. That entry's `assetId` may be null, which has to be ruled out first.
    body: ({ assetId, pricingItemId }: { assetId: string; pricingItemId: string }) => ({
      assetId,
      pricingItemId,
      assetCode,
    }),
    digits: ['assetId', 'pricingItemId'],
    read: text,
  }),
  wear: post('/p/user/pretty-no/assets/{assetId}/wear'),
  unwear: post('/p/user/pretty-no/assets/{assetId}/unwear'),
};

export type PrettyNoApi = ApiOf<typeof rows>;

export const prettyNoApiProvider = provide('prettyNoApiProvider', (ref): PrettyNoApi => apiOf(ref, rows), {
  keep: 'app',
});
