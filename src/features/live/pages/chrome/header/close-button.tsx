import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './close-button.module.css';

export interface CloseButtonProps {
  readonly label: string;
  readonly onTap: () => void;
  /** Stands where the header has it, when there is no header. */
  readonly isAlone?: boolean;
}

/** The way out of a room. */
export function CloseButton({ label, onTap, isAlone = false }: CloseButtonProps) {
  return (
    <MvTapSurface
      className={`${styles.close} ${isAlone ? styles.alone : ''}`}
      aria-label={label}
      onTap={onTap}
    >
      <MvSvg icon={MvSvgIcon.close} size={w(16)} color="#fff" />
    </MvTapSurface>
  );
}
