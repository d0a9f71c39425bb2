/*
 * Formats a month's income and expense as one line of text for the right side of a month header.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import type { BillMonth } from '@/shared/asset/bills/bill';
import styles from './income-bill-row.module.css';

/** What a month cost and brought, in yuan. */
export const incomeMonthSums = ({ incomeAmount, expenseAmount }: BillMonth) => {
  // The pair is formatted and unpacked in the same order, income first, although the text names
  // the expense first.
  const [income, expense] = [incomeAmount, expenseAmount].map(AmountFormatter.payAmountYuan);
  return (
    <span className={styles.sums}>
      {pick(`支出 ¥${expense}  收入 ¥${income}`, `Expense ¥${expense}  Income ¥${income}`)}
    </span>
  );
};
