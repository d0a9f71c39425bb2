import type { Length } from '@/uikit/foundation/length';
import { mvSpace, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvSvg, type MvSvgIconSource, MvSvgSize } from '../image/mv-svg';
import { MvSvgIcon } from '../image/mv-svg-icon';
import styles from './mv-svg-checkbox.module.css';

export interface MvSvgCheckboxProps {
  readonly value: boolean;
  /** Told the value that is wanted; it shows once the caller passes it. Without it the box is disabled. */
  readonly onChanged?: ((value: boolean) => void) | undefined;
  readonly checkedIcon: MvSvgIconSource;
  readonly uncheckedIcon?: MvSvgIconSource;
  readonly size?: Length;
  /** Belongs to what can be tapped. */
  readonly padding?: Length;
  /** What is agreed to or chosen, for whoever doesn't see what stands beside the box. */
  readonly semanticLabel?: string;
}

/** A checkbox that looks like one of two icons. */
export function MvSvgCheckbox({
  value,
  onChanged,
  checkedIcon,
  uncheckedIcon = MvSvgIcon.agreedFalse,
  size = MvSvgSize.sm,
  padding = mvSpace.space8,
  semanticLabel,
}: MvSvgCheckboxProps) {
  return (
    <MvTapSurface
      role="checkbox"
      aria-checked={value}
      aria-label={semanticLabel}
      className={styles.box}
      borderRadius="50%"
      style={{ padding, opacity: onChanged ? undefined : mvStateLayers.disabledOpacity }}
      disabled={!onChanged}
      onTap={() => onChanged?.(!value)}
    >
      <MvSvg icon={value ? checkedIcon : uncheckedIcon} size={size} />
    </MvTapSurface>
  );
}
