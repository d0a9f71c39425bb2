import styles from './mv-progress.module.css';

export interface MvProgressProps {
  /** From 0 to 100. */
  readonly percent: number;
  readonly strokeColor?: string;
}

/** How far something is, as a ring that fills clockwise from the bottom. Callers write the number themselves. */
export function MvProgress({ percent, strokeColor }: MvProgressProps) {
  const done = Number.isFinite(percent) ? Math.max(0, Math.min(percent, 100)) : 0;
  return (
    <svg
      className={styles.ring}
      viewBox="0 0 96 96"
      role="img"
      aria-label={`${Math.round(done)}%`}
      style={{ color: strokeColor }}
    >
      <circle cx={48} cy={48} r={44} />
      {done > 0 && (
        <circle
          className={styles.done}
          cx={48}
          cy={48}
          r={44}
          pathLength={100}
          strokeDasharray={`${done} 100`}
        />
      )}
    </svg>
  );
}
