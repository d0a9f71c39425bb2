import {
  flagOrNull,
  intOrNull,
  many,
  type RecordOf,
  realOrNull,
  record,
  textOrNull,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import type { MadeAgain } from '../call-number';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { objectOrEmpty } from '../object-or-empty';
import { pagesOf } from '../pages-of';
import type { AppAssetAccountTypeCode, AssetCode } from './asset-account-type-code';

/** Income on its way to a bank. */
export const AssetWithdrawOrderDto = record({
  id: textOrNull,
  orderNo: textOrNull,
  settlementAuthId: textOrNull,
  assetCode: textOrNull,
  assetName: textOrNull,
  /** Amounts are in yuan. */
  withdrawAmount: realOrNull,
  actualAmount: realOrNull,
  feeAmount: realOrNull,
  taxAmount: realOrNull,
  extraFeeAmount: realOrNull,
  accountType: textOrNull,
  accountTypeDesc: textOrNull,
  accountNo: textOrNull,
  accountName: textOrNull,
  bankName: textOrNull,
  accountInfoDisplay: textOrNull,
  /** How far it is: a word, or where that says nothing a number. */
  status: textOrNull,
  statusCode: intOrNull,
  auditRemark: textOrNull,
  /** Plain words, or JSON with a "reason". */
  rejectReason: textOrNull,
  auditTime: textOrNull,
  processingTime: textOrNull,
  transferTime: textOrNull,
  createTime: textOrNull,
  completeTime: textOrNull,
});
export type AssetWithdrawOrderDto = RecordOf<typeof AssetWithdrawOrderDto>;

export const AssetWithdrawSettlementAccountDto = record({
  authId: textOrNull,
  /** 1 a company's account, 3 a bank card. */
  auditType: intOrNull,
  auditTypeDesc: textOrNull,
  status: intOrNull,
  isDefault: intOrNull,
  accountNo: textOrNull,
  enterpriseName: textOrNull,
  bankBranchName: textOrNull,
});
export type AssetWithdrawSettlementAccountDto = RecordOf<typeof AssetWithdrawSettlementAccountDto>;

/** Whether and how much the user may take out. */
export const AssetWithdrawQualificationDto = record({
  realNameVerified: flagOrNull,
  anchorVerified: flagOrNull,
  partnerVerified: flagOrNull,
  hasDefaultSettlementAccount: flagOrNull,
  settlementAccountCount: intOrNull,
  minWithdrawAmount: realOrNull,
  maxWithdrawAmount: realOrNull,
  /** Those that money can be paid out to. */
  settlementAccounts: many(AssetWithdrawSettlementAccountDto),
});
export type AssetWithdrawQualificationDto = RecordOf<typeof AssetWithdrawQualificationDto>;

interface Withdrawal extends MadeAgain {
  readonly assetCode: AssetCode;
  readonly amount: number;
  readonly settlementAuthId: string;
  readonly invoiceUrls: readonly string[];
  readonly accountTypeCode: AppAssetAccountTypeCode;
}

interface OrdersAsked {
  readonly current: number;
  readonly size: number;
  readonly accountTypeCode: AppAssetAccountTypeCode;
}

const rows = {
  getWithdrawQualification: get(
    '/p/app/asset/withdraw/qualification',
    objectOrEmpty(AssetWithdrawQualificationDto),
  ),
  /** Whoever has sent one believes that it failed when its answer can't be read, and sends another: nobody reads it. */
  submitWithdraw: post('/p/app/asset/withdraw/submit', {
    happensOnce: true,
    body: (ask: Withdrawal) => ({
      assetCode: ask.assetCode,
      amount: ask.amount,
      settlementAuthId: ask.settlementAuthId,
      invoiceUrls: ask.invoiceUrls,
      accountTypeCode: ask.accountTypeCode,
    }),
    digits: ['settlementAuthId'],
  }),
  pageWithdrawOrders: get('/p/app/asset/withdraw/page', {
    query: (ask: OrdersAsked) => ({
      current: ask.current,
      size: ask.size,
      accountTypeCode: ask.accountTypeCode,
    }),
    ...pagesOf(AssetWithdrawOrderDto),
  }),
  getWithdrawDetail: get('/p/app/asset/withdraw/detail', {
    query: ({ orderNo }: { orderNo: string }) => ({ orderNo }),
    ...objectOrEmpty(AssetWithdrawOrderDto),
  }),
};

export type AssetWithdrawApi = ApiOf<typeof rows>;

export const assetWithdrawApiProvider = provide(
  'assetWithdrawApiProvider',
  (ref): AssetWithdrawApi => apiOf(ref, rows),
  { keep: 'app' },
);
