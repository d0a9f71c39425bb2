import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';

/** Amounts are compared in ten-thousandths of a yuan, since reals don't add up. */
const units = (yuan: number) => Math.round(yuan * 10_000);
export const isLess = (yuan: number, than: number) => units(yuan) < units(than);

/** What a field may hold: digits with at most one point, and four decimals behind it. */
export const amountIn = (text: string): string => /^\d*\.?\d{0,4}/.exec(text.trim())?.[0] ?? '';

export const isNoAmount = (text: string) => ['', '.'].includes(text.trim());
export const yuanOf = (text: string) => (isNoAmount(text) ? 0 : Number(text) || 0);

export interface WithdrawLimits {
  /** In yuan. */
  readonly least: number;
  readonly most: number | null;
  readonly available: number;
}

/** What can be taken out at once. */
export const withdrawable = ({ available, most }: WithdrawLimits) =>
  Math.max(0, Math.min(available, most ?? available));

const yuan = AmountFormatter.payAmountYuan;

export const tooLittle = (least: number) =>
  pick(`可提现不小于${yuan(least)}元`, `Withdrawal must be at least ${yuan(least)} CNY`);

/** What is wrong with an amount; null when nothing is. */
export function amountFault(text: string, limits: WithdrawLimits): string | null {
  const [amount, most] = [yuanOf(text), withdrawable(limits)];
  if (isNoAmount(text)) return pick('请输入提现金额', 'Please enter withdrawal amount');
  if (isLess(amount, limits.least)) return tooLittle(limits.least);
  if (isLess(limits.available, amount))
    return pick(
      `提现金额不能超过可提现金额${yuan(most)}元`,
      `Amount cannot exceed available balance of ${yuan(most)} CNY`,
    );
  return isLess(most, amount)
    ? pick(`提现金额不能超过${yuan(most)}元`, `Amount cannot exceed ${yuan(most)}`)
    : null;
}
