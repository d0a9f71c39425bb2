import { useRef } from 'react';
import { w } from '@/uikit/foundation/design-units';
import styles from './carousel-dots.module.css';
import { carouselDots, DOTS_SEEN } from './carousel-dots-window';

const CELL = 9;

interface CarouselDotsProps {
  readonly index: number;
  readonly count: number;
}

/** Which of a post's pictures is in view. Where there are many, the row moves along beneath five places. */
export function CarouselDots({ index, count }: CarouselDotsProps) {
  const last = useRef(index);
  const { start, dots } = carouselDots(index, count);
  // From one end to the other there is nothing to follow.
  const isJump = count > DOTS_SEEN && Math.abs(index - last.current) > 1;
  last.current = index;
  return (
    <div
      aria-hidden="true"
      className={isJump ? `${styles.row} ${styles.snaps}` : styles.row}
      style={{ width: w(CELL * Math.min(count, DOTS_SEEN)) }}
    >
      <div className={styles.strip} style={{ transform: `translateX(${w(-start * CELL)})` }}>
        {dots.map((size, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: A dot is its place.
          <span key={at} className={size === 'small' ? `${styles.cell} ${styles.small}` : styles.cell} />
        ))}
      </div>
      <div className={styles.current} style={{ transform: `translateX(${w((index - start) * CELL)})` }} />
    </div>
  );
}
