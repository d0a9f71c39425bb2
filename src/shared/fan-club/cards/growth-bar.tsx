/*
 * Draws a filled bar with a text over it, in one of two looks.
 */
import styles from './growth-bar.module.css';

export interface GrowthBarProps {
  /**
   * From 0 to 1 and not clamped here: 0.25 fills 25% of the width.
   */
  readonly part: number;
  readonly text: string;
  readonly look: 'onPink' | 'onGrey';
}

/** How far it is to the next level. */
export function GrowthBar({ part, text, look }: GrowthBarProps) {
  return (
    <span className={`${styles.bar} ${styles[look]}`}>
      <span className={styles.fill} style={{ width: `${part * 100}%` }} />
      <span className={styles.text}>{text}</span>
    </span>
  );
}
