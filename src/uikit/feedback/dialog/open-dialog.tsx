import { useRef } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useProgress } from '@/router/use-screen';
import { ModalLayer, type ModalLayerProps } from '@/uikit/core/overlay/modal-layer';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import styles from './open-dialog.module.css';

interface DialogLayerProps extends ModalLayerProps {
  /** A dialog that grows a little as it appears, or one that only fades in. */
  readonly entrance?: 'grow' | 'fade';
}

/** Shows a panel in the middle of what the device and the keyboard leave free. Ends with what it was closed with. */
export function openDialog<R>(screen: ScreenContext, layer: DialogLayerProps): Promise<R | undefined> {
  const ms = MvMotion.resolveDuration(mvMotion.normal);
  return screen.open<R>({ enterMs: ms, exitMs: ms, draw: () => <DialogLayer {...layer} /> });
}

function DialogLayer({ entrance = 'fade', children, ...layer }: DialogLayerProps) {
  const place = useRef<HTMLDivElement>(null);
  const keyboardInset = useScreenMetrics((metrics) => metrics.keyboardInset);
  useProgress((progress) => {
    if (!place.current) return;
    const shown = entrance === 'grow' ? mvMotion.decelerate(progress) : progress;
    place.current.style.opacity = String(shown);
    if (entrance === 'grow') place.current.style.transform = `scale(${0.95 + 0.05 * shown})`;
  });
  return (
    <ModalLayer {...layer}>
      <div
        ref={place}
        className={styles.place}
        style={{ bottom: `max(var(--mv-safe-bottom), ${keyboardInset}px)` }}
      >
        {children}
      </div>
    </ModalLayer>
  );
}
