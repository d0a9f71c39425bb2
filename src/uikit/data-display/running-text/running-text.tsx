import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import { cssLength, type Length } from '@/uikit/foundation/length';
import styles from './running-text.module.css';

export interface RunningTextProps {
  readonly text: string;
  readonly className?: string | undefined;
  /** Between the end of the text and its next beginning. */
  readonly gap: Length;
  /** Pixels a second. */
  readonly pace: number;
  /** How many seconds one round may take. */
  readonly shortest: number;
  readonly longest: number;
}

/** One line. What doesn't fit runs through it, round and round. */
export function RunningText({ text, className = '', gap, pace, shortest, longest }: RunningTextProps) {
  const line = useRef<HTMLSpanElement>(null);
  const [seconds, setSeconds] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another width.
  useLayoutEffect(() => {
    const box = line.current as HTMLElement;
    const measure = () => {
      const words = box.firstElementChild as HTMLElement;
      const isLong = words.scrollWidth > box.clientWidth && box.clientWidth > 0;
      const round = words.offsetWidth / pace;
      setSeconds(isLong ? Math.min(longest, Math.max(shortest, round)) : 0);
    };
    const resized = new ResizeObserver(measure);
    resized.observe(box);
    return () => resized.disconnect();
  }, [text, pace, shortest, longest]);

  const isLong = seconds > 0;
  const words = { className: styles.text, style: { animationDuration: `${seconds}s` } };
  return (
    <span
      ref={line}
      className={`${styles.line} ${isLong ? styles.long : ''} ${className}`}
      style={{ '--gap': cssLength(gap) } as CSSProperties}
    >
      <span {...words}>{text}</span>
      {isLong && (
        <span {...words} aria-hidden="true">
          {text}
        </span>
      )}
    </span>
  );
}
