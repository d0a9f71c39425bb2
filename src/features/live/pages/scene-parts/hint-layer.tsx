import styles from './hint-layer.module.css';

export interface HintLayerProps {
  readonly title: string;
  readonly text: string;
  /** Lets nothing of what lies beneath be seen. */
  readonly isOpaque?: boolean;
  /** Leaves the middle to an anchor's chat, which grows up to there. */
  readonly isHigh?: boolean;
}

/** Says why there is nothing to see just now. */
export function HintLayer({ title, text, isOpaque = false, isHigh = false }: HintLayerProps) {
  return (
    <div
      className={`${styles.layer} ${isOpaque ? styles.opaque : ''} ${isHigh ? styles.high : ''}`}
      role="status"
    >
      <p className={styles.title}>{title}</p>
      <p className={styles.text}>{text}</p>
    </div>
  );
}
