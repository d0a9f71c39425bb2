import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import type { AnimatedValue } from '@/core/motion/animated-value';
import { useProgress, useScreen } from '@/router/use-screen';
import { askToClose } from '@/uikit/core/overlay/ask-to-close';
import { ModalLayer } from '@/uikit/core/overlay/modal-layer';
import { screenMetrics, useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { dragSheet, moveSheet, type SheetRules } from './drag-sheet';
import styles from './draggable-sheet.module.css';
import { nearestSize } from './sheet-sizes';

export interface DraggableSheetProps extends SheetRules {
  /** The sheet's height as a part of the screen's. Whoever holds it reads it, follows it and moves the sheet by it. */
  readonly size: AnimatedValue;
  /** Read out when it opens. */
  readonly label?: string;
  readonly showDragHandle?: boolean;
  /** Whether it stands on the keyboard; unless told otherwise. What makes room for the keyboard itself says no. */
  readonly avoidKeyboard?: boolean;
  readonly children: ReactNode;
}

/**
 * A sheet that a finger makes higher and lower, anywhere on it; made as low as it may be, it closes. What it shows is
 * always as high as what can be seen of it, so nothing at its foot is ever out of sight.
 */
export function DraggableSheet({
  size,
  label,
  showDragHandle = true,
  avoidKeyboard = true,
  children,
  ...rules
}: DraggableSheetProps) {
  const screen = useScreen();
  const keyboard = useScreenMetrics((metrics) => (avoidKeyboard ? metrics.keyboardInset : 0));
  const sheet = useRef<HTMLDivElement>(null);
  const spacer = useRef<HTMLDivElement>(null);
  const handle = useRef<HTMLDivElement>(null);
  const newest = useRef<SheetRules>(rules);
  newest.current = rules;

  useProgress((progress, isLeaving) => {
    const shown = (isLeaving ? mvMotion.accelerate : mvMotion.decelerate)(progress);
    if (sheet.current) sheet.current.style.transform = shown < 1 ? `translateY(${(1 - shown) * 100}%)` : '';
  });

  useLayoutEffect(() => {
    const follow = (part: number) => {
      const covered = coveredTop(part);
      if (sheet.current) sheet.current.style.height = `${part * 100}%`;
      if (spacer.current) spacer.current.style.height = `${covered}px`;
      if (handle.current)
        handle.current.style.opacity = String(1 - covered / (screenMetrics.value.safeTop || 1));
    };
    follow(size.value);
    return size.listen(follow);
  }, [size]);

  useEffect(
    () =>
      size.listen(async (part) => {
        const { min, snaps } = newest.current;
        if (part > min || !screen.isShown || (await askToClose(screen))) return;
        if (screen.isShown) void moveSheet(size, nearestSize(part, snaps));
      }),
    [size, screen],
  );

  useLayoutEffect(() => dragSheet(sheet.current as HTMLElement, size, () => newest.current), [size]);

  return (
    <ModalLayer label={label}>
      <div className={styles.room} style={{ bottom: keyboard }}>
        <div ref={sheet} className={styles.sheet}>
          <div ref={spacer} className={styles.spacer} />
          {children}
          {showDragHandle && <div ref={handle} className={styles.handle} />}
        </div>
      </div>
    </ModalLayer>
  );
}

/** How much of the sheet lies under the status bar: its content stays clear of it, and the handle fades. */
function coveredTop(part: number): number {
  const { safeTop, height } = screenMetrics.value;
  return Math.max(0, Math.min(safeTop, safeTop - (1 - part) * height));
}
