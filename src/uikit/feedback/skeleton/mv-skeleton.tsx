import type { Length } from '@/uikit/foundation/length';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';
import styles from './mv-skeleton.module.css';

export interface MvSkeletonProps {
  /** Infinite means as wide as the parent allows. */
  readonly width: Length;
  readonly height: Length;
  readonly borderRadius?: Length | undefined;
  readonly shape?: 'rectangle' | 'circle' | undefined;
}

/** One pulsing block in the place of something that loads. Pages put their loading layouts together from many. */
export function MvSkeleton({ width, height, borderRadius = mvRadius.tiny, shape }: MvSkeletonProps) {
  return (
    <div
      className={`${styles.block} ${shape === 'circle' ? styles.circle : ''}`}
      style={{ width: width === Number.POSITIVE_INFINITY ? '100%' : width, height, borderRadius }}
    />
  );
}
