import { fieldsIn } from '../../../json/json-codec';
import { isJsonObject, type JsonObject } from '../../../json/json-object';
import {
  caseOf,
  codeWord,
  each,
  id,
  type RecordOf,
  real,
  realOrNull,
  record,
  trimmed,
  trimmedFlag,
  whole,
} from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';

/** What one account holds of one asset. */
export const MineWalletBalanceDto = record({
  assetCode: trimmed,
  assetName: trimmed,
  availableBalance: realOrNull,
  frozenBalance: realOrNull,
  totalBalance: real,
  totalIncome: realOrNull,
});
export type MineWalletBalanceDto = RecordOf<typeof MineWalletBalanceDto>;

/** Diamonds for sale. */
export const MineWalletRechargePackageDto = record({
  id,
  name: trimmed,
  assetCode: trimmed,
  assetName: trimmed,
  /** Diamonds; those that come on top are counted apart. */
  amount: real,
  /** In yuan. */
  price: real,
  giftAmount: real,
  sort: whole,
  appleIapEnabled: trimmedFlag,
  appleProductId: trimmed,
});
export type MineWalletRechargePackageDto = RecordOf<typeof MineWalletRechargePackageDto>;

export const MineWalletRechargeOrderDto = record({ id, orderNo: trimmed });
export type MineWalletRechargeOrderDto = RecordOf<typeof MineWalletRechargeOrderDto>;

/** What income would bring in diamonds. */
export const MineAssetExchangePreviewDto = record({ fromAmount: real, toAmount: real, exchangeRate: real });
export type MineAssetExchangePreviewDto = RecordOf<typeof MineAssetExchangePreviewDto>;

const directions = { increase: 'INCREASE', decrease: 'DECREASE' } as const;
const operators = { user: 'USER', admin: 'ADMIN', system: 'SYSTEM' } as const;
const bizTypes = {
  recharge: 'recharge',
  giftSend: 'gift_send',
  giftReceive: 'gift_receive',
  ticketBuy: 'ticket_buy',
  ticketSettle: 'ticket_settle',
  withdraw: 'withdraw',
  exchange: 'exchange',
  refund: 'refund',
  systemAdjust: 'system_adjust',
  assetPay: 'asset_pay',
  platformCommission: 'platform_commission',
  prettyNo: 'pretty_no',
  giftClubSend: 'gift_club_send',
  fanClubJoin: 'fan_club_join',
} as const;
export type ChangeDirection = keyof typeof directions;
export type OperatorType = keyof typeof operators;
export type AssetBizType = keyof typeof bizTypes;

const directionOf = caseOf<ChangeDirection>(directions, 'increase');
const operatorOf = caseOf<OperatorType>(operators, 'system');
const bizTypeOf = caseOf<AssetBizType>(bizTypes, 'recharge');

const readBizType = (value: unknown): AssetBizType => {
  const code = trimmed(value).toLowerCase();
  return code === 'gift_fan_club_send' ? 'giftClubSend' : bizTypeOf(code);
};

/** Who was on the other side of a bill. It comes as an object or as its JSON; null when it says nothing. */
function readTargetSnap(value: unknown) {
  const target = record({ userId: trimmed, nickName: trimmed, pic: trimmed }).fromJson(fieldsIn(value));
  return target.userId || target.nickName || target.pic ? target : null;
}

const detailOf = (bill: JsonObject): JsonObject => fieldsIn(bill.bizDetail);

/** One change of a balance. */
export const MineWalletTransactionDto = record({
  id,
  transactionNo: trimmed,
  userId: id,
  userNickname: trimmed,
  userMobile: trimmed,
  userStatus: trimmed,
  nickName: trimmed,
  pic: trimmed,
  assetCode: trimmed,
  assetName: trimmed,
  changeDirection: (value) => directionOf(codeWord(value).toUpperCase()),
  beforeBalance: real,
  changeAmount: real,
  afterBalance: real,
  bizType: readBizType,
  /** As it came, for types that the app doesn't know. */
  bizTypeCode: (value, json) => trimmed(value) || trimmed(json.bizType),
  bizTypeName: trimmed,
  bizNo: trimmed,
  bizDesc: trimmed,
  /** More facts, as JSON. */
  bizDetail: trimmed,
  /** What was bought or received, where that isn't the bill's own asset; in capitals. */
  targetAssetCode: (_, json) => trimmed(detailOf(json).targetAssetCode).toUpperCase(),
  /** What the gifts behind the bill are worth, in yuan. */
  giftTotalCashAmount: (_, json) => {
    const { giftTotalCashAmount, variables } = detailOf(json);
    return (
      realOrNull(giftTotalCashAmount) ??
      (isJsonObject(variables) ? realOrNull(variables.giftTotalCashAmount) : null)
    );
  },
  operatorType: (value) => operatorOf(trimmed(value).toUpperCase()),
  operatorTypeName: trimmed,
  operatorId: id,
  operatorName: trimmed,
  createTime: parseBackendDateTime,
  remark: trimmed,
  sourceId: id,
  sourceName: trimmed,
  targetSnap: readTargetSnap,
});
export type MineWalletTransactionDto = RecordOf<typeof MineWalletTransactionDto>;

/** The amounts are those of the whole month, however few of its bills are on the page. */
export const MineWalletBillMonthGroupDto = record({
  monthLabel: trimmed,
  incomeAmount: real,
  expenseAmount: real,
  billItems: each(MineWalletTransactionDto),
});
export type MineWalletBillMonthGroupDto = RecordOf<typeof MineWalletBillMonthGroupDto>;

export interface MineWalletBillPageDto {
  readonly monthGroups: readonly MineWalletBillMonthGroupDto[];
  readonly total: number;
  readonly size: number;
  readonly current: number;
}
export const MineWalletBillPageDto = {
  /** What the page doesn't say of itself is what was asked for. */
  fromJson(data: unknown, asked: { readonly size: number; readonly current: number }): MineWalletBillPageDto {
    const page = isJsonObject(data) ? data : {};
    return {
      monthGroups: each(MineWalletBillMonthGroupDto)(page.monthGroups),
      total: whole(page.total),
      size: whole(page.size) || asked.size,
      current: whole(page.current) || asked.current,
    };
  },

  /** As `fromJson` reads it. */
  toJson: (page: MineWalletBillPageDto) => ({
    ...page,
    monthGroups: page.monthGroups.map((month) => ({
      ...month,
      billItems: month.billItems.map((bill) => ({ ...bill, bizType: bill.bizTypeCode })),
    })),
  }),
};
