import {
  each,
  type RecordOf,
  record,
  strictFlag,
  strictInt,
  strictReal,
  strictText,
  textOrNull,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { objectOrEmpty } from '../object-or-empty';
import { readPage } from '../read-page';
import type { AppAssetAccountTypeCode, AssetCode } from './asset-account-type-code';

/** Income on its way to a bank. */
export const AssetWithdrawOrderDto = record({
  id: textOrNull,
  orderNo: strictText,
  settlementAuthId: textOrNull,
  assetCode: strictText,
  assetName: strictText,
  /** Amounts are in yuan. */
  withdrawAmount: strictReal,
  actualAmount: strictReal,
  feeAmount: strictReal,
  taxAmount: strictReal,
  extraFeeAmount: strictReal,
  accountType: strictText,
  accountTypeDesc: strictText,
  accountNo: strictText,
  accountName: strictText,
  bankName: strictText,
  accountInfoDisplay: strictText,
  /** How far it is: a word, or where that says nothing a number. */
  status: strictText,
  statusCode: strictInt,
  auditRemark: strictText,
  /** Plain words, or JSON with a "reason". */
  rejectReason: strictText,
  auditTime: strictText,
  processingTime: strictText,
  transferTime: strictText,
  createTime: strictText,
  completeTime: strictText,
});
export type AssetWithdrawOrderDto = RecordOf<typeof AssetWithdrawOrderDto>;

export const AssetWithdrawSettlementAccountDto = record({
  authId: textOrNull,
  /** 1 a company's account, 3 a bank card. */
  auditType: strictInt,
  auditTypeDesc: strictText,
  status: strictInt,
  isDefault: strictInt,
  accountNo: strictText,
  enterpriseName: strictText,
  bankBranchName: strictText,
});
export type AssetWithdrawSettlementAccountDto = RecordOf<typeof AssetWithdrawSettlementAccountDto>;

/** Whether and how much the user may take out. */
export const AssetWithdrawQualificationDto = record({
  realNameVerified: strictFlag,
  anchorVerified: strictFlag,
  partnerVerified: strictFlag,
  hasDefaultSettlementAccount: strictFlag,
  defaultSettlementAccount: (value) =>
    value === null ? null : AssetWithdrawSettlementAccountDto.fromJson(value),
  settlementAccountCount: strictInt,
  minWithdrawAmount: strictReal,
  maxWithdrawAmount: strictReal,
  settlementAccounts: (value) => (value === null ? null : each(AssetWithdrawSettlementAccountDto)(value)),
});
export type AssetWithdrawQualificationDto = RecordOf<typeof AssetWithdrawQualificationDto>;

interface Withdrawal {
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
  submitWithdraw: post('/p/app/asset/withdraw/submit', {
    body: (ask: Withdrawal) => ({
      assetCode: ask.assetCode,
      amount: ask.amount,
      settlementAuthId: ask.settlementAuthId,
      invoiceUrls: ask.invoiceUrls,
      accountTypeCode: ask.accountTypeCode,
    }),
    digits: ['settlementAuthId'],
    ...objectOrEmpty(AssetWithdrawOrderDto),
  }),
  pageWithdrawOrders: get('/p/app/asset/withdraw/page', {
    query: (ask: OrdersAsked) => ({
      current: ask.current,
      size: ask.size,
      accountTypeCode: ask.accountTypeCode,
    }),
    read: (data, ask) => readPage(data, AssetWithdrawOrderDto, ask),
    empty: (ask) => readPage(null, AssetWithdrawOrderDto, ask),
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
