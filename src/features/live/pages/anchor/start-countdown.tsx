import { useEffect, useState } from 'react';
import { sleep } from '@/core/async/sleep';
import styles from './start-countdown.module.css';

/** Of one number. */
const MS = 1000;

/** 3, 2, 1 over the room that is about to be live. Who shows it takes it away. */
export function LiveStartCountdownOverlay() {
  const [number, setNumber] = useState(3);

  useEffect(() => {
    const life = new AbortController();
    const count = async () => {
      for (const next of [2, 1]) {
        await sleep(MS, life.signal);
        setNumber(next);
      }
    };
    count().catch(() => {});
    return () => life.abort();
  }, []);

  return (
    <div className={styles.layer} role="timer" aria-live="assertive">
      <div key={number} className={styles.circle}>
        {number}
      </div>
    </div>
  );
}
