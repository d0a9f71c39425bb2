import { useLayoutEffect, useRef, useState } from 'react';
import styles from './running-text.module.css';

/** Pixels a second, and how long one round may take. */
const PACE = 28;
const SHORTEST_S = 1.5;
const LONGEST_S = 12;

/** One line. What doesn't fit runs through it, round and round. */
export function RunningText({ text }: { readonly text: string }) {
  const line = useRef<HTMLSpanElement>(null);
  const [seconds, setSeconds] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another width.
  useLayoutEffect(() => {
    const box = line.current as HTMLElement;
    const measure = () => {
      const width = (box.firstElementChild as HTMLElement).offsetWidth;
      const isLong = width > box.clientWidth && box.clientWidth > 0;
      setSeconds(isLong ? Math.min(LONGEST_S, Math.max(SHORTEST_S, width / PACE)) : 0);
    };
    const resized = new ResizeObserver(measure);
    resized.observe(box);
    return () => resized.disconnect();
  }, [text]);

  return (
    <span ref={line} className={`${styles.line} ${seconds > 0 ? styles.long : ''}`}>
      <span className={styles.text} style={{ animationDuration: `${seconds}s` }}>
        {text}
      </span>
      {seconds > 0 && (
        <span className={styles.text} style={{ animationDuration: `${seconds}s` }} aria-hidden="true">
          {text}
        </span>
      )}
    </span>
  );
}
