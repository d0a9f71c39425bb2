import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import type {
  AssetBizType,
  MineWalletBillMonthGroupDto,
  MineWalletTransactionDto,
} from '@/core/network/api/asset/asset-wallet-dto';
import { formatMonthAndDay, formatTimeOfDay } from '@/core/time/date-formats';
import type { MonthOf } from '../../months/month-of';
import type { YearMonth } from '../../months/year-month';

/** One change of what somebody has. */
export type Bill = MineWalletTransactionDto;

/** The sums are those of the whole month, however few of its bills are there yet. */
export interface BillMonth extends MonthOf<Bill> {
  /** As the service names it. */
  readonly label: string;
  readonly incomeAmount: number;
  readonly expenseAmount: number;
}

/** The month stands in its label, "2026年03月" or the like; else its first bill says which it is. */
export function billMonthOf(group: MineWalletBillMonthGroupDto): BillMonth {
  const [, year, month] = /(\d{4})\D+(\d{1,2})/.exec(group.monthLabel) ?? [];
  const isNamed = Number(month) >= 1 && Number(month) <= 12;
  const first = group.billItems[0]?.createTime;
  return {
    year: isNamed ? Number(year) : (first?.getFullYear() ?? 0),
    month: isNamed ? Number(month) : first ? first.getMonth() + 1 : 0,
    label: group.monthLabel,
    incomeAmount: group.incomeAmount,
    expenseAmount: group.expenseAmount,
    entries: group.billItems,
  };
}

export const monthWithoutBills = ({ year, month }: YearMonth): BillMonth => ({
  year,
  month,
  label: '',
  incomeAmount: 0,
  expenseAmount: 0,
  entries: [],
});

const titles: Readonly<Record<Exclude<AssetBizType, 'fanClubJoin'>, readonly [zh: string, en: string]>> = {
  recharge: ['充值', 'Recharge'],
  giftSend: ['直播间礼物-', 'Live room gift - '],
  giftReceive: ['收礼', 'Gift received'],
  ticketBuy: ['购票', 'Ticket purchase'],
  ticketSettle: ['门票结算', 'Ticket settlement'],
  withdraw: ['提现', 'Withdrawal'],
  exchange: ['兑换', 'Exchange'],
  refund: ['退款', 'Refund'],
  systemAdjust: ['系统调整', 'System adjustment'],
  assetPay: ['虚拟币支付', 'Virtual asset payment'],
  platformCommission: ['平台抽成', 'Platform commission'],
  prettyNo: ['靓号购买', 'Premium ID purchase'],
  giftClubSend: ['送真爱团礼物', 'Fan club gift'],
};

/** What kind of bill it is: in the service's words, or in the app's where there are none. */
export function billTypeTitle({ bizTypeName, bizType, remark }: Bill): string {
  if (bizTypeName) return bizTypeName;
  return bizType === 'fanClubJoin' ? remark : pick(...titles[bizType]);
}

/** What the service says of the bill itself; may be nothing. */
export const billWords = ({ remark, bizTypeName, bizDesc }: Bill): string => remark || bizTypeName || bizDesc;

export const billTitle = (bill: Bill): string => billWords(bill) || billTypeTitle(bill);

/** Cash in yuan, everything else in whole pieces. What comes in has a plus. */
export function signedAmount({ assetCode, changeDirection, changeAmount }: Bill): string {
  const amount = Math.abs(changeAmount);
  const text = assetCode === 'CASH' ? AmountFormatter.payAmountYuan(amount) : AmountFormatter.amount(amount);
  return (changeDirection === 'decrease' || changeAmount < 0 ? '-' : '+') + text;
}

/** 03月05日 09:07, in both languages. */
export function billListDateTime(at: Date): string {
  const [month, day] = formatMonthAndDay(at).split('-');
  return `${month}月${day}日 ${formatTimeOfDay(at)}`;
}
