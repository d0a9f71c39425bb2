/*
 * Draws a row of dots, one per card, and marks the one at the current index for the eye and for
 * assistive technology.
 */
import { pick } from '@/core/l10n/pick';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './page-dots.module.css';

interface PageDotsProps {
  readonly index: number;
  readonly count: number;
  /**
   * Without it the dots only show the place. A tap hands over the zero-based index, while the
   * label counts from one.
   */
  readonly onTap?: (index: number) => void;
}

/** One dot for each card. */
export function PageDots({ index, count, onTap }: PageDotsProps) {
  return (
    <div className={styles.dots}>
      {Array.from({ length: count }, (_, at) => (
        <MvTapSurface
          // biome-ignore lint/suspicious/noArrayIndexKey: A dot is its place.
          key={at}
          className={at === index ? `${styles.dot} ${styles.current}` : styles.dot}
          aria-label={pick(`第 ${at + 1} 张`, `Card ${at + 1}`)}
          aria-current={at === index}
          onTap={onTap && (() => onTap(at))}
        />
      ))}
    </div>
  );
}
