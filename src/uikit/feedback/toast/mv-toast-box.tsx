/*
 * Draws one toast and moves it as its overlay entry says. The entry's progress is written straight
 * to the element's opacity and scale, so following it needs no new render, and the curve changes
 * once the entry is leaving. Holding the box pauses the entry's timer; letting go, or a cancelled
 * touch, resumes it.
 */
import { type PointerEvent, useLayoutEffect, useRef } from 'react';
import type { MvOverlayEntry } from '@/uikit/core/overlay/mv-overlay-entry';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvMotion, mvText } from '@/uikit/foundation/theme/mv-theme';
import styles from './mv-toast-box.module.css';
import { MvToastGlyph } from './mv-toast-glyph';

export type MvToastType = 'success' | 'error' | 'info' | 'warning';

interface MvToastBoxProps {
  readonly entry: MvOverlayEntry;
  readonly message: string;
  readonly type: MvToastType;
}

/** Stays for as long as a finger holds it. */
export function MvToastBox({ entry, message, type }: MvToastBoxProps) {
  const box = useRef<HTMLDivElement>(null);
  const keyboardInset = useScreenMetrics((metrics) => metrics.keyboardInset);

  useLayoutEffect(() => {
    const follow = (progress: number) => {
      if (!box.current) return;
      const shown = (entry.isLeaving ? mvMotion.accelerate : mvMotion.decelerate)(progress);
      box.current.style.opacity = String(shown);
      box.current.style.transform = `scale(${0.95 + 0.05 * shown})`;
    };
    // Applied once before listening, so that the first paint has the right look already.
    follow(entry.progress.value);
    return entry.progress.listen(follow);
  }, [entry]);

  const hold = (event: PointerEvent) => {
    // With the pointer captured, its release arrives here even outside the box; else the timer
    // could stay paused.
    event.currentTarget.setPointerCapture(event.pointerId);
    entry.pauseTimer();
  };
  return (
    <div className={styles.place} style={{ bottom: keyboardInset }}>
      <div
        ref={box}
        className={styles.box}
        onPointerDown={hold}
        onPointerUp={() => entry.resumeTimer()}
        onPointerCancel={() => entry.resumeTimer()}
      >
        {type !== 'info' && <MvToastGlyph type={type} />}
        <span className={styles.message} style={mvText.bodyMedium}>
          {message}
        </span>
      </div>
    </div>
  );
}
