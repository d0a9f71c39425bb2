/*
 * Draws a white icon on a tap surface, so that the buttons beside a room's input look alike. The
 * icon carries no words, so the label is what a screen reader has to say.
 */
import type { MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './room-bar-button.module.css';

export interface RoomBarButtonProps {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  readonly onTap: () => void;
}

/** One of the round buttons at a room's foot. */
export function RoomBarButton({ icon, label, onTap }: RoomBarButtonProps) {
  return (
    <MvTapSurface className={styles.button} aria-label={label} onTap={onTap}>
      <MvSvg icon={icon} size={w(20)} color="#fff" />
    </MvTapSurface>
  );
}
