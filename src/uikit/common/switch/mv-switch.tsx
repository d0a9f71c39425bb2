import { type CSSProperties, type RefObject, useEffect, useRef } from 'react';
import { h, w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';
import type { Vector } from '@/uikit/gestures/vector';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-switch.module.css';
import { SwitchDrag } from './switch-drag';

export interface MvSwitchProps {
  readonly value: boolean;
  /** Told the value that is wanted; the thumb moves once the caller passes it. Without it the switch is disabled. */
  readonly onChanged?: ((value: boolean) => void) | undefined;
  /** Stands to the left; the two fill the row. */
  readonly label?: string;
  /** What is switched, where no label stands beside it. */
  readonly semanticLabel?: string | undefined;
  readonly disabled?: boolean;
  readonly activeColor?: string;
  readonly inactiveColor?: string;
  readonly thumbColor?: string;
  /** Lengths of the design; they follow the frame. */
  readonly width?: number;
  readonly height?: number;
  readonly thumbSize?: number;
  readonly thumbInset?: number;
  /** Either of these draws a border; without them only a switch that is off has one. */
  readonly borderWidth?: number;
  readonly borderColor?: string;
}

export function MvSwitch({
  value,
  onChanged,
  label,
  semanticLabel = label,
  disabled: isDisabled,
  activeColor = mvColor.primary,
  inactiveColor = mvColor.surfaceVariant,
  thumbColor = mvColor.surface,
  width = 44,
  height = 24,
  thumbSize = 20,
  thumbInset = 2,
  borderWidth,
  borderColor,
}: MvSwitchProps) {
  const disabled = isDisabled || !onChanged;
  const hasBorder = !value || borderWidth !== undefined || borderColor !== undefined;
  const look = {
    '--width': w(width),
    '--thumb': w(thumbSize),
    '--inset': w(thumbInset),
    // On a short screen the thumb, which follows the width, would be cut.
    height: `max(${h(height)}, ${w(height)})`,
    background: value ? activeColor : inactiveColor,
    boxShadow: hasBorder && `inset 0 0 0 ${borderWidth ?? 1}px ${borderColor ?? mvColor.border}`,
  } as CSSProperties;

  const track = useRef<HTMLDivElement>(null);
  const newest = useRef({ value, onChanged });
  newest.current = { value, onChanged };
  useEffect(() => (disabled ? undefined : followDrag(track.current as HTMLDivElement, newest)), [disabled]);
  return (
    <span className={`${styles.switch} ${disabled ? styles.disabled : ''}`}>
      {label !== undefined && <span className={styles.label}>{label}</span>}
      <MvTapSurface
        ref={track}
        role="switch"
        aria-checked={value}
        aria-label={semanticLabel}
        className={styles.track}
        style={look}
        disabled={disabled}
        onTap={() => onChanged?.(!value)}
      >
        <span className={styles.thumb} style={{ background: thumbColor }} />
      </MvTapSurface>
    </span>
  );
}

function followDrag(
  track: HTMLElement,
  newest: RefObject<Pick<MvSwitchProps, 'value' | 'onChanged'>>,
): () => void {
  let drag = new SwitchDrag();
  const move = ({ x }: Vector) => {
    const wanted = drag.moveBy(x, newest.current.value);
    if (wanted !== null) newest.current.onChanged?.(wanted);
  };
  return followPan(track, {
    axis: 'x',
    begin: (way) => {
      drag = new SwitchDrag();
      move(way);
      return true;
    },
    move,
    end: () => {},
  });
}
