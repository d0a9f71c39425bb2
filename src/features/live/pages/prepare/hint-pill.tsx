/*
 * Shows a short hint, which role="status" lets screen readers announce politely.
 */
import styles from './hint-pill.module.css';

export function HintPill({ text }: { readonly text: string }) {
  return (
    <p className={styles.pill} role="status">
      {text}
    </p>
  );
}
