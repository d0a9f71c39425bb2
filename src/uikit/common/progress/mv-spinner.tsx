import styles from './mv-spinner.module.css';

export interface MvSpinnerProps {
  /** Pixels or a CSS length. */
  readonly size?: number | string;
  readonly color: string;
  readonly strokeWidth?: number;
  /** How much of the circle the arc covers, of 1. */
  readonly sweep?: number;
}

/** The small turning arc of something busy. */
export function MvSpinner({ size = 24, color, strokeWidth = 2, sweep = 0.725 }: MvSpinnerProps) {
  return (
    <svg
      className={styles.spinner}
      width={size}
      height={size}
      style={{ color, strokeWidth }}
      aria-hidden="true"
    >
      <circle
        pathLength={1}
        strokeDasharray={`${sweep} 1`}
        style={{ r: `calc(50% - ${strokeWidth / 2}px)` }}
      />
    </svg>
  );
}
