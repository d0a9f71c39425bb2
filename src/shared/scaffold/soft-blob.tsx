import type { CSSProperties } from 'react';
import { h, w } from '@/uikit/foundation/design-units';
import styles from './soft-blob.module.css';

/** Lengths are design units: those across follow the frame's width, the others its height. */
export interface SoftBlobProps {
  /** May be half transparent. */
  readonly color: string;
  readonly width: number;
  readonly height: number;
  readonly top: number;
  /** From one of the sides. */
  readonly left?: number;
  readonly right?: number;
  /** Degrees about its centre; positive turns clockwise. */
  readonly angle?: number;
  /** How far its edge fades, in pixels. */
  readonly blur?: number;
}

/** A rounded spot of colour without an edge, for the grounds of pages. It may stand out of what it lies in. */
export function SoftBlob({ color, width, height, top, left, right, angle = 0, blur = 42 }: SoftBlobProps) {
  const style: CSSProperties & Record<`--${string}`, string> = {
    '--color': color,
    '--blur': `${blur}px`,
    width: w(width),
    height: h(height),
    top: h(top),
    left: left === undefined ? undefined : w(left),
    right: right === undefined ? undefined : w(right),
    rotate: angle ? `${angle}deg` : undefined,
  };
  return <div className={styles.blob} style={style} />;
}
