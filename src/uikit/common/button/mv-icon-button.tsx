/*
 * Draws a square or round button around a single icon. The variant, `loading` and `danger` settle
 * the colours, the size or `dimension` settles the edge, and both go as inline style to an
 * `MvTapSurface`. The icon is sized through the surface's font size and coloured through its text
 * colour, so an icon or a spinner of `1em` and `currentColor` follows both. A tooltip, if given,
 * wraps the finished button.
 */
import type { ReactNode } from 'react';
import { cssLength, type Length } from '@/uikit/foundation/length';
import { mvColor, mvRadius, mvSemanticColors, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvSvg, type MvSvgIconSource } from '../image/mv-svg';
import { MvSpinner } from '../progress/mv-spinner';
import { MvTooltip } from '../tooltip/mv-tooltip';
import type { MvButtonSize, MvButtonVariant } from './mv-button-style';
import styles from './mv-icon-button.module.css';

export interface MvIconButtonStyle {
  /**
   * Wins over both the size's icon and the half of `dimension`.
   */
  readonly iconSize?: Length | undefined;
  /**
   * Ignored when `circular` is set, which fixes the corners at 50%.
   */
  readonly radius?: Length | undefined;
}

export interface MvIconButtonProps {
  readonly onPressed?: (() => void) | undefined;
  /** An icon's address, or an element that sizes and colours itself by `1em` and `currentColor`. */
  readonly icon: MvSvgIconSource | ReactNode;
  readonly variant?: MvButtonVariant | undefined;
  readonly size?: MvButtonSize | undefined;
  /**
   * Puts a spinner in the icon's place and marks the surface as busy.
   */
  readonly loading?: boolean | undefined;
  /**
   * Colours the icon as an error and drops the variant's fill and border.
   */
  readonly danger?: boolean | undefined;
  /** The edge of the square; the icon takes half of it. */
  readonly dimension?: Length | undefined;
  readonly circular?: boolean | undefined;
  /**
   * Wins over the variant's fill, also while loading or in danger.
   */
  readonly backgroundColor?: string | undefined;
  /**
   * Wins over the resolved colour, and the spinner takes it too.
   */
  readonly iconColor?: string | undefined;
  readonly style?: MvIconButtonStyle | undefined;
  /** Says on a long press what the button does. */
  readonly tooltip?: string | undefined;
  /** Its name for whoever doesn't see the icon; the tooltip unless given. */
  readonly semanticLabel?: string | undefined;
}

/**
 * A missing fill or border is drawn as transparent.
 */
interface Colors {
  readonly icon: string;
  readonly fill?: string;
  readonly border?: string;
}

const { textPrimary, textDisabled, error, border, bgSubtle, bgBrandSubtle } = mvSemanticColors;

const variantColors: Record<MvButtonVariant, Colors> = {
  text: { icon: textPrimary },
  outline: { icon: textPrimary, border },
  gray: { icon: textPrimary, fill: bgSubtle },
  secondary: { icon: mvColor.primary, fill: bgBrandSubtle },
  primary: { icon: mvColor.onPrimary, fill: mvColor.primary },
};

/**
 * Pixels. `icon` counts only while neither `dimension` nor `iconSize` is given.
 */
const sizes: Record<MvButtonSize, { readonly icon: number; readonly square: number }> = {
  small: { icon: 16, square: 32 },
  medium: { icon: 20, square: 44 },
  large: { icon: 24, square: 56 },
};

/**
 * `semanticLabel` falls back to the tooltip. With neither, no `role` or `aria-label` is passed, so
 * a button with a bare icon should be given one of them.
 */
export function MvIconButton({
  onPressed,
  icon,
  variant = 'text',
  size = 'medium',
  loading = false,
  danger = false,
  dimension,
  circular = false,
  backgroundColor,
  iconColor,
  style,
  tooltip,
  semanticLabel = tooltip,
}: MvIconButtonProps) {
  const colors = resolveColors(variant, loading, danger);
  // A `dimension` also changes how the icon is sized: `medium` has an edge of 44 and an icon of
  // 20, but a `dimension` of 44 halves to 22.
  const square = cssLength(dimension ?? sizes[size].square);
  const button = (
    <MvTapSurface
      onTap={onPressed}
      busy={loading}
      {...(semanticLabel && { role: 'button', 'aria-label': semanticLabel })}
      className={`${styles.button} ${circular ? styles.circular : ''}`}
      borderRadius={circular ? '50%' : (style?.radius ?? mvRadius.small)}
      style={{
        width: square,
        height: square,
        fontSize: style?.iconSize ?? (dimension === undefined ? sizes[size].icon : `calc(${square} / 2)`),
        color: iconColor ?? colors.icon,
        background: backgroundColor ?? colors.fill ?? mvStateLayers.transparent,
        borderColor: colors.border ?? mvStateLayers.transparent,
      }}
    >
      {loading ? (
        <MvSpinner size="1em" color="currentColor" />
      ) : (
        <span className={styles.icon}>{drawn(icon)}</span>
      )}
    </MvTapSurface>
  );
  return tooltip ? <MvTooltip message={tooltip}>{button}</MvTooltip> : button;
}

/**
 * The order matters: a loading button looks disabled even when it is also `danger`, and both leave
 * the variant's colours unused.
 */
function resolveColors(variant: MvButtonVariant, loading: boolean, danger: boolean): Colors {
  if (loading) return { icon: textDisabled };
  return danger ? { icon: error } : variantColors[variant];
}

/**
 * Any string is taken as an icon's source, never as text to show; an element is returned as it is
 * and has to follow the font size by itself.
 */
function drawn(icon: ReactNode): ReactNode {
  return typeof icon === 'string' ? <MvSvg icon={icon} size="1em" color="currentColor" /> : icon;
}
