/*
 * Draws a label and, on request, a cross beside it as two separate tap surfaces, so each has its
 * own handler. Colours come from the variant and state unless the caller passes its own. No state
 * is kept: being selected or taken away is up to the caller.
 */
import type { CSSProperties } from 'react';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import type { Length } from '@/uikit/foundation/length';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvSvg } from '../image/mv-svg';
import { MvSvgIcon } from '../image/mv-svg-icon';
import { MvTooltip } from '../tooltip/mv-tooltip';
import styles from './mv-tag.module.css';
import { type MvTagState, type MvTagVariant, resolveMvTagColors } from './mv-tag-colors';

export type MvTagShape = 'square' | 'rounded';
/** `close` adds a cross. */
export type MvTagAction = 'none' | 'close';

export interface MvTagProps {
  readonly label: string;
  readonly variant?: MvTagVariant;
  readonly shape?: MvTagShape;
  /**
   * `disabled` switches off both the label and the cross. `selected` is announced as pressed only
   * when there is an `onTap`, since a tag that can't be tapped is no toggle.
   */
  readonly state?: MvTagState;
  /**
   * With `close` but no `onAction` the cross is still drawn, but disabled.
   */
  readonly action?: MvTagAction;
  readonly onTap?: (() => void) | undefined;
  /** A tap on the cross. */
  readonly onAction?: (() => void) | undefined;
  /**
   * Wins over the resolved colour in every state, disabled too. To keep the disabled look, pass
   * undefined, as the tag group does.
   */
  readonly backgroundColor?: string | undefined;
  readonly foregroundColor?: string;
  /**
   * Left out, it sets no inline style and the class of `shape` decides.
   */
  readonly borderRadius?: Length;
  /** With a padding of its own a tag may be as low as its text. */
  readonly padding?: Length | undefined;
  /**
   * Laid over the label's default font, so family and weight can be replaced. A colour in it has
   * no effect, because `inherit` is set after it; use `foregroundColor`.
   */
  readonly textStyle?: CSSProperties | undefined;
  /** What is cut off ends in an ellipsis. */
  readonly maxLines?: number;
  /** Of the label: pixels or a CSS length. */
  readonly maxWidth?: Length;
}

/** A small label that may be tapped, chosen and taken away. */
export function MvTag({
  label,
  variant = 'neutral',
  shape = 'rounded',
  state = 'normal',
  action = 'none',
  onTap,
  onAction,
  backgroundColor,
  foregroundColor,
  borderRadius,
  padding,
  textStyle,
  maxLines,
  maxWidth,
}: MvTagProps) {
  const colors = resolveMvTagColors(variant, state);
  const disabled = state === 'disabled';
  return (
    <div
      className={`${styles.tag} ${styles[shape]}`}
      style={{
        background: backgroundColor ?? colors.background,
        color: foregroundColor ?? colors.foreground,
        borderRadius,
        ...(padding !== undefined && { padding, minHeight: 0 }),
      }}
    >
      <MvTapSurface
        className={styles.label}
        disabled={disabled}
        onTap={onTap}
        {...(onTap && state === 'selected' && { 'aria-pressed': true })}
      >
        <MvTypography
          text={label}
          textAlign="center"
          size="bodySmall"
          style={{ ...LABEL, ...textStyle, color: 'inherit', maxWidth }}
          {...(maxLines !== undefined && { ellipsis: { maxLines } })}
        />
      </MvTapSurface>
      {action === 'close' && (
        <MvTooltip message={MvUikitTexts.close}>
          <MvTapSurface
            className={styles.close}
            aria-label={MvUikitTexts.close}
            disabled={disabled || !onAction}
            onTap={onAction ?? nothing}
          >
            <MvSvg icon={MvSvgIcon.close} size={14} color="currentColor" />
          </MvTapSurface>
        </MvTooltip>
      )}
    </div>
  );
}

/**
 * The label's default font, which `textStyle` may override.
 */
const LABEL = { fontFamily: '"PingFang SC", var(--mv-font-family)', fontWeight: 500 };

/**
 * Takes the place of a missing `onAction`, when the cross is disabled anyway.
 */
function nothing() {}
