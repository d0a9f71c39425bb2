/*
 * Turns a table of request descriptions into the client for balances, bills, recharges and
 * exchanges. In a row, a query or body function shapes what the caller asked, read makes a typed
 * value of the answer, and empty stands in where the answer holds nothing. The table itself does
 * no work: apiOf binds it to a ref when the provider builds the client.
 */
import { many, real } from '../../../json/record';
import { provide } from '../../../state/provider';
import type { MadeAgain } from '../call-number';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { objectOrEmpty } from '../object-or-empty';
import { AlipayOrderPayInfo } from '../pay/pay-order-info';
import type { AppAssetAccountTypeCode, AssetCode } from './asset-account-type-code';
import {
  MineAssetExchangePreviewDto,
  MineWalletBalanceDto,
  MineWalletBillPageDto,
  MineWalletRechargeOrderDto,
  MineWalletRechargePackageDto,
} from './asset-wallet-dto';

interface BillsAsked {
  readonly current: number;
  readonly size: number;
  readonly assetCode: string;
  readonly accountType: AppAssetAccountTypeCode;
  readonly flowTab?: string | null;
  /** As "2026-03". */
  readonly month?: string | null;
  /**
   * 0 is a filter of its own and is sent; null or undefined leaves the filter out.
   */
  readonly transactionType?: number | null;
}

interface Exchange {
  readonly userId: string;
  /** In whole yuan. */
  readonly cashAmount: number;
}

/**
 * The part that both exchange bodies share. It has no key in common with the fields around it, so
 * it may be spread first or last without overwriting one.
 */
const between = { bizType: 'EXCHANGE', bizCategory: 'USER', bizId: '', requestNo: '', remark: '' };

/** What the user holds: diamonds and cash, how they came and went, and how they are bought and changed. */
const rows = {
  getBalanceDetail: get('/p/app/asset/account/balance/detail', {
    query: (ask: { assetCode: AssetCode; accountTypeCode: AppAssetAccountTypeCode }) => ask,
    ...objectOrEmpty(MineWalletBalanceDto),
  }),
  pageTransactionBills: get('/p/app/asset/transaction/bill/page', {
    // Texts are trimmed and dropped when nothing is left, so an assetCode of " " becomes undefined
    // and doesn't reach the query. transactionType needs ?? instead, because || would drop its 0
    // as well.
    query: (ask: BillsAsked) => ({
      current: ask.current,
      size: ask.size,
      assetCode: ask.assetCode.trim() || undefined,
      accountTypeCode: ask.accountType,
      flowTab: ask.flowTab?.trim() || undefined,
      month: ask.month?.trim() || undefined,
      transactionType: ask.transactionType ?? undefined,
    }),
    read: MineWalletBillPageDto.fromJson,
    // The question is passed along so that an empty page still knows its place: asked for current
    // 1 and size 20, it reports 1 and 20.
    empty: (ask) => MineWalletBillPageDto.fromJson(null, ask),
  }),
  listRechargePackages: get('/p/app/asset/recharge/package/list', {
    query: () => ({ assetCode: 'DIAMOND' }),
    read: many(MineWalletRechargePackageDto),
    empty: () => [],
  }),
  createRechargeOrder: post('/p/app/asset/recharge/order/create', {
    happensOnce: true,
    // The question is the query as it stands, so renaming a property here renames the parameter
    // that is sent.
    query: (ask: { packageId: string; payType: 'WECHAT' | 'BALANCE' }) => ask,
    ...objectOrEmpty(MineWalletRechargeOrderDto),
  }),
  payRechargeOrderWithAlipay: post('/p/app/asset/recharge/order/pay', {
    happensOnce: true,
    // The id is text in TypeScript, since a number above 2^53 would lose digits. Listing it under
    // digits sends it without quotes.
    body: ({ request }: { request: { packageId: string } }) => request,
    digits: ['packageId'],
    read: AlipayOrderPayInfo.fromJson,
    empty: () => AlipayOrderPayInfo.fromJson(null),
  }),
  /** Tells how a payment has ended that no other application made. */
  notifyRechargePayCallback: post('/p/app/asset/recharge/pay/callback/{payMethod}', {
    body: ({ orderNo, paid }: { orderNo: string; paid: boolean }) => ({
      orderNo,
      thirdPartyTxnNo: '',
      success: paid,
      payTime: null,
      remark: '',
    }),
  }),
  /** Makes diamonds of cash income. Null when nothing came of it. */
  createAssetExchange: post('/p/app/asset/exchange/create', {
    happensOnce: true,
    // callNumber is part of the question but is left out of the body. Both sides of the exchange
    // are the same user.
    body: (
      ask: Exchange & MadeAgain & { diamondAmount: number; accountTypeCode: AppAssetAccountTypeCode },
    ) => ({
      fromUserId: ask.userId,
      fromOwnerType: 'CASH',
      fromAssetCode: 'CASH',
      fromAmount: ask.cashAmount,
      toUserId: ask.userId,
      toOwnerType: 'DIAMOND',
      toAssetCode: 'DIAMOND',
      toAmount: ask.diamondAmount,
      accountTypeCode: ask.accountTypeCode,
      ...between,
    }),
    digits: ['fromUserId', 'toUserId'],
    // The content of the answer is ignored. An empty object is enough to tell success from null.
    read: () => ({}),
  }),
  previewAssetExchange: post('/p/app/asset/exchange/preview', {
    // toAmount goes out as null because the diamonds are what the preview is asked for; they come
    // back in the answer's toAmount.
    body: ({ userId, cashAmount }: Exchange) => ({
      ...between,
      toAmount: null,
      toUserId: userId,
      fromAmount: cashAmount,
      fromUserId: userId,
      toAssetCode: 'DIAMOND',
      toOwnerType: 'DIAMOND',
      fromAssetCode: 'CASH',
      fromOwnerType: 'CASH',
    }),
    digits: ['fromUserId', 'toUserId'],
    read: objectOrEmpty(MineAssetExchangePreviewDto).read,
  }),
  /** Diamonds for a yuan of income; 0 when the service doesn't say. */
  queryAssetRate: get('/p/app/asset/rate/query', {
    query: () => ({ fromAssetCode: 'CASH', toAssetCode: 'DIAMOND' }),
    read: real,
    // A caller that divides by the rate has to rule out 0 first.
    empty: () => 0,
  }),
};

export type AssetWalletApi = ApiOf<typeof rows>;

export const assetWalletApiProvider = provide(
  'assetWalletApiProvider',
  (ref): AssetWalletApi => apiOf(ref, rows),
  { keep: 'app' },
);
