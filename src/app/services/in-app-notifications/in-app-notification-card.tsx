/*
 * Draws one notification as a card whose place follows both the progress of its overlay entry and
 * the finger. An effect writes the styles straight to the element, so neither movement needs a new
 * render. A push either dismisses the entry or puts the card back, and a tap dismisses it and
 * opens the target.
 */
import { useLayoutEffect, useRef } from 'react';
import type { MvOverlayEntry } from '@/uikit/core/overlay/mv-overlay-entry';
import { followVerticalDrag } from '@/uikit/core/overlay/vertical-drag';
import mark from '@/uikit/foundation/morvane-mark.svg';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './in-app-notification-card.module.css';

/** Pushed up this far, or thrown this fast (pixels a second), it goes. */
const FAR = 24;
const FAST = 300;

interface InAppNotificationCardProps {
  readonly entry: MvOverlayEntry;
  readonly title: string;
  readonly body: string | null;
  readonly onOpen: () => void;
}

/** Comes down from under the status bar, and goes by itself, by a tap that opens it, or by a push of the finger. */
export function InAppNotificationCard({ entry, title, body, onOpen }: InAppNotificationCardProps) {
  const card = useRef<HTMLDivElement>(null);

  // A layout effect runs before the browser paints, so the card isn't seen in its final place
  // first.
  useLayoutEffect(() => {
    const element = card.current as HTMLDivElement;
    let pushed = 0;
    const place = () => {
      const shown = (entry.isLeaving ? mvMotion.accelerate : mvMotion.decelerate)(entry.progress.value);
      // With `shown` at 0.25 and `pushed` at -10 the card stands 75% of its own height and 10
      // pixels above its place.
      element.style.transform = `translateY(calc(${(shown - 1) * 100}% + ${pushed}px))`;
      element.style.opacity = String(shown);
    };
    const put = (next: number) => {
      pushed = next;
      place();
    };
    place();
    const stopEntry = entry.progress.listen(place);
    const stopDrag = followVerticalDrag(element, {
      move(pixels) {
        entry.pauseTimer();
        // The card can't be pulled below its place: from -5, a move of 8 gives 0 and not 3.
        put(Math.min(0, pushed + pixels));
      },
      end(speed) {
        // Upwards is negative. `pushed` is kept on dismissal, so the card leaves from where the
        // finger let go.
        if (pushed <= -FAR || speed <= -FAST) return void entry.dismiss();
        put(0);
        entry.resumeTimer();
      },
      cancel() {
        put(0);
        entry.resumeTimer();
      },
    });
    return () => {
      stopEntry();
      stopDrag();
    };
  }, [entry]);

  const open = () => {
    void entry.dismiss();
    onOpen();
  };
  return (
    <div ref={card} className={styles.place}>
      <MvTapSurface className={styles.card} onTap={open}>
        <img className={styles.mark} src={mark} alt="" />
        <div className={styles.words}>
          <div className={styles.title}>{title}</div>
          {body && <div className={styles.body}>{body}</div>}
        </div>
      </MvTapSurface>
    </div>
  );
}
