import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvTooltip } from '../tooltip/mv-tooltip';
import styles from './mv-input-number.module.css';
import { digitsOf, effectiveMaxQty, effectiveMinQty, typedQty } from './quantity';

export interface MvInputNumberProps {
  readonly value: number;
  readonly max: number;
  /** Where the minus button stops. A typed quantity is at least 1. */
  readonly min: number;
  /** Told the quantity that is wanted; it shows once the caller passes it. */
  readonly onChanged: (value: number) => void;
  readonly height: Length;
  /** Of each of the three cells. */
  readonly cellWidth: Length;
  readonly radius: Length;
  readonly backgroundColor: string;
  readonly dividerColor: string;
  readonly glyphSize: Length;
  readonly textStyle?: CSSProperties;
  /** Nothing can be changed, by the buttons or by typing. */
  readonly disabled?: boolean;
  readonly onFocusChanged?: ((hasFocus: boolean) => void) | undefined;
  /** What is counted. */
  readonly semanticLabel?: string;
}

/** A quantity between a minus and a plus button. It can be typed too, and is told when typing ends. */
export function MvInputNumber({
  value,
  max,
  min,
  onChanged,
  height,
  cellWidth,
  radius,
  backgroundColor,
  dividerColor,
  glyphSize,
  textStyle,
  disabled = false,
  onFocusChanged,
  semanticLabel,
}: MvInputNumberProps) {
  const field = useRef<HTMLInputElement>(null);
  /** What stands in the field while it has the focus. */
  const [typed, setTyped] = useState<string | null>(null);
  const isTyping = typed !== null;
  useEffect(() => (isTyping ? leaveOnPressBeside(field.current as HTMLInputElement) : undefined), [isTyping]);

  const least = effectiveMinQty(min);
  const most = effectiveMaxQty(max);
  return (
    <div
      className={styles.stepper}
      style={{ ...textStyle, height, borderRadius: radius, background: backgroundColor }}
    >
      <StepButton
        label={MvUikitTexts.decrease}
        path="M20 50H80"
        size={glyphSize}
        width={cellWidth}
        onTap={!disabled && least < value && (() => onChanged(value - 1))}
      />
      <input
        ref={field}
        className={styles.field}
        style={{
          width: cellWidth,
          borderColor: dividerColor,
          caretColor: textStyle?.color ?? mvColor.primary,
        }}
        inputMode="numeric"
        enterKeyHint="done"
        autoComplete="off"
        aria-label={semanticLabel}
        readOnly={disabled}
        value={typed ?? value}
        onFocus={() => {
          setTyped(String(value));
          onFocusChanged?.(true);
        }}
        // A keyboard that composes Chinese needs its own letters back until it is done.
        onChange={({ currentTarget, nativeEvent }) => {
          const isComposing = (nativeEvent as InputEvent).isComposing;
          setTyped(isComposing ? currentTarget.value : digitsOf(currentTarget.value));
        }}
        onCompositionEnd={({ currentTarget }) => setTyped(digitsOf(currentTarget.value))}
        onKeyDown={({ key, nativeEvent, currentTarget }) => {
          if (key === 'Enter' && !nativeEvent.isComposing) currentTarget.blur();
        }}
        onBlur={({ currentTarget }) => {
          setTyped(null);
          onFocusChanged?.(false);
          const wanted = typedQty(currentTarget.value, value, max);
          if (wanted !== value && !disabled) onChanged(wanted);
        }}
      />
      <StepButton
        label={MvUikitTexts.increase}
        path="M20 50H80M50 20V80"
        size={glyphSize}
        width={cellWidth}
        onTap={!disabled && value < most && (() => onChanged(value + 1))}
      />
    </div>
  );
}

interface StepButtonProps {
  readonly label: string;
  readonly path: string;
  readonly size: Length;
  readonly width: Length;
  /** False when it is disabled. */
  readonly onTap: false | (() => void);
}

function StepButton({ label, path, size, width, onTap }: StepButtonProps) {
  return (
    <MvTooltip message={label}>
      <MvTapSurface
        className={styles.step}
        style={{ width }}
        aria-label={label}
        disabled={!onTap}
        onTap={onTap || nothing}
      >
        <svg aria-hidden="true" viewBox="0 0 100 100" style={{ width: size, height: size }}>
          <path d={path} />
        </svg>
      </MvTapSurface>
    </MvTooltip>
  );
}

function nothing() {}

/** A press on the stepper's own buttons counts too: what was typed is told before they change it. */
function leaveOnPressBeside(field: HTMLInputElement): () => void {
  const leave = ({ target }: PointerEvent) => {
    if (target !== field) field.blur();
  };
  document.addEventListener('pointerdown', leave, true);
  return () => document.removeEventListener('pointerdown', leave, true);
}
