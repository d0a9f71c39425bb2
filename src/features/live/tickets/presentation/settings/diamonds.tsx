import { pick } from '@/core/l10n/pick';
import styles from './diamonds.module.css';

/** A price, with its unit smaller than the number. */
export function Diamonds({ amount }: { readonly amount: number }) {
  return (
    <span className={styles.amount}>
      {amount}
      <small>{pick('钻', ' dia')}</small>
    </span>
  );
}
