/*
 * Lists the payment methods with the chosen one marked, and hands a new choice to the preference
 * provider instead of keeping it.
 */
import { useHandle, useWatch } from '@/core/state/react-binding';
import { PaymentList } from '@/shared/payment/payment-list';
import { payMethodsProvider, preferredPayMethodProvider } from '../../data/pay-methods';
import styles from './payment-card.module.css';

/** How it is paid. */
export function PaymentCard() {
  const { all, chosen } = useWatch(payMethodsProvider);
  const preferred = useHandle(preferredPayMethodProvider);
  // Without a chosen method the whole card is left out.
  if (!chosen) return null;
  return (
    <div className={styles.card}>
      <PaymentList methods={all} selected={chosen} onChanged={(method) => preferred.select(method)} />
    </div>
  );
}
