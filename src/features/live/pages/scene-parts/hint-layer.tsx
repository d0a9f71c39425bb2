import styles from './hint-layer.module.css';

export interface HintLayerProps {
  readonly title: string;
  readonly text: string;
  /** Lets nothing of what lies beneath be seen. */
  readonly isOpaque?: boolean;
  /** Stands below what comes before it, in place of covering the screen. */
  readonly isInFlow?: boolean;
}

/** Says why there is nothing to see just now. */
export function HintLayer({ title, text, isOpaque = false, isInFlow = false }: HintLayerProps) {
  return (
    <div
      className={`${styles.layer} ${isOpaque ? styles.opaque : ''} ${isInFlow ? styles.inFlow : ''}`}
      role="status"
    >
      <p className={styles.title}>{title}</p>
      <p className={styles.text}>{text}</p>
    </div>
  );
}
