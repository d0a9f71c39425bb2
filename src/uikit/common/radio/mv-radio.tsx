/*
 * Draws one option of a radio group as a tappable surface, either a mark beside a label or a pill.
 * It keeps no state: `isSelected` comes in and `onSelected` goes out, so a tap changes the look
 * only after the caller draws it again. Settings meant for one form are ignored by the other.
 */
import type { CSSProperties } from 'react';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvSvg, type MvSvgIconSource } from '../image/mv-svg';
import styles from './mv-radio.module.css';

/** Circles with labels, or pills. */
export type MvRadioOptionType = 'defaultType' | 'button';
export type MvRadioButtonStyle = 'outline' | 'solid';
export type MvRadioSize = 'large' | 'defaultSize' | 'small';

export interface MvRadioLook {
  readonly optionType?: MvRadioOptionType;
  /** Of pills. */
  readonly buttonStyle?: MvRadioButtonStyle;
  /** Of pills. */
  readonly size?: MvRadioSize;
  /** Both together take the circles' place. */
  readonly checkedIcon?: MvSvgIconSource;
  readonly uncheckedIcon?: MvSvgIconSource;
  /** Of circles and icons: pixels or a CSS length. */
  readonly iconSize?: Length;
  /** Of circles. */
  readonly activeColor?: string;
}

interface MvRadioProps extends MvRadioLook {
  readonly label: string;
  readonly isSelected: boolean;
  readonly disabled: boolean | undefined;
  readonly onSelected: (() => void) | undefined;
}

/** One option of a group. */
export function MvRadio({ label, isSelected, disabled = false, onSelected, ...look }: MvRadioProps) {
  // The group hands its look on as it got it, without defaults, so they are filled in again here.
  // They must equal the group's own, which decide whether the sliding indicator is drawn.
  const { optionType = 'defaultType', buttonStyle = 'outline', size = 'defaultSize' } = look;
  // The values of the look types double as class names, so renaming one means renaming its class
  // in the stylesheet.
  const kind = optionType === 'button' ? `${styles.pill} ${styles[buttonStyle]} ${styles[size]}` : styles.row;
  // Without `onSelected` the option is disabled as well. A tap on the selected one is dropped, so
  // a choice can be replaced but not undone.
  return (
    <MvTapSurface
      role="radio"
      aria-checked={isSelected}
      className={`${styles.radio} ${kind} ${disabled ? styles.disabled : ''}`}
      disabled={disabled || !onSelected}
      onTap={() => !isSelected && onSelected?.()}
    >
      {optionType === 'defaultType' && <Mark isSelected={isSelected} {...look} />}
      <span>{label}</span>
    </MvTapSurface>
  );
}

function Mark({
  isSelected,
  checkedIcon,
  uncheckedIcon,
  iconSize = 18,
  activeColor = mvColor.primary,
}: MvRadioLook & { isSelected: boolean }) {
  // One icon alone isn't enough: the circle is drawn then.
  if (checkedIcon && uncheckedIcon) {
    return <MvSvg icon={isSelected ? checkedIcon : uncheckedIcon} size={iconSize} />;
  }
  // The cast is needed because CSSProperties knows no custom properties such as `--active`.
  const style = { width: iconSize, height: iconSize, '--active': activeColor } as CSSProperties;
  return <span className={styles.circle} style={style} />;
}
