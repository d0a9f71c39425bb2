/*
 * Puts the title of a bill in a row, followed by the worth of its gifts if that is known.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import styles from './mine-wallet-transaction-title-row.module.css';

export interface MineWalletTransactionTitleRowProps {
  readonly title: string;
  /** What the gifts behind it are worth, in yuan. */
  readonly giftValue: number | null;
}

/** What a bill was for. */
export function MineWalletTransactionTitleRow({ title, giftValue }: MineWalletTransactionTitleRowProps) {
  // Only null leaves the worth out. A worth of 0 is formatted to text first, and the text "0" is
  // truthy, so it is still shown.
  const value = giftValue !== null && AmountFormatter.payAmountYuan(giftValue);
  return (
    <div className={styles.row}>
      <span className={styles.title}>{title}</span>
      {value && <span className={styles.value}>{pick(`礼物价值¥${value}`, `Gift value ¥${value}`)}</span>}
    </div>
  );
}
