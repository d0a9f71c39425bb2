/*
 * Turns the look of a button into inline CSS. The variant and the disabled state pick a set of
 * colours, the size picks the metrics, and `resolveMvButtonStyle` lays the caller's own values
 * over both. Nothing here keeps state, so the same look gives the same style. `mvButtonMetrics` is
 * exported because the button also needs the text and spinner sizes, which aren't part of the CSS.
 */
import type { CSSProperties } from 'react';
import type { MvTypographyTextSize } from '@/uikit/data-display/typography/mv-typography-style';
import {
  mvColor,
  mvGradients,
  mvRadius,
  mvSemanticColors,
  mvSpace,
  mvStateLayers,
} from '@/uikit/foundation/theme/mv-theme';
import { themeTokens } from '@/uikit/foundation/theme/theme-tokens';
import { withOpacity } from '@/uikit/foundation/theme/with-opacity';

export type MvButtonVariant = 'primary' | 'secondary' | 'gray' | 'outline' | 'text';
export type MvButtonSize = 'small' | 'medium' | 'large';
export type MvButtonRadius = 'full' | 'radius8';

/** What one button says against the tokens. */
export interface MvButtonStyle {
  /**
   * Gives way to `backgroundColor` on the look itself.
   */
  readonly backgroundColor?: string | undefined;
  /** Draws a border, whatever the variant. */
  readonly borderColor?: string | undefined;
  /**
   * Gives way to `borderWidth` on the look, and is 1 if neither is set.
   */
  readonly borderWidth?: number | undefined;
  /**
   * Replaces the default padding whole, even in a button of given width and height.
   */
  readonly padding?: number | string | undefined;
  /**
   * Not read by `resolveMvButtonStyle`: `MvButton` puts it on the label, where its `color` is
   * overridden by `inherit`.
   */
  readonly textStyle?: CSSProperties | undefined;
  /**
   * Ignored when the look names a preset `radius`.
   */
  readonly radius?: number | string | undefined;
}

export interface MvButtonLook {
  readonly variant?: MvButtonVariant | undefined;
  readonly size?: MvButtonSize | undefined;
  readonly disabled?: boolean | undefined;
  /** Pixels or a CSS length; infinite means as wide as the parent allows. */
  readonly width?: number | string | undefined;
  readonly height?: number | string | undefined;
  /** Fills the `primary` variant in place of the brand's gradient. */
  readonly gradient?: string | undefined;
  readonly style?: MvButtonStyle | undefined;
  readonly radius?: MvButtonRadius | undefined;
  readonly backgroundColor?: string | undefined;
  readonly foregroundColor?: string | undefined;
  /**
   * Draws nothing without a border colour from the style or the variant.
   */
  readonly borderWidth?: number | undefined;
  /** Where the content stands in a button that is wider. */
  readonly alignment?: 'start' | 'center' | 'end' | undefined;
}

interface Colors {
  readonly background: string;
  readonly foreground: string;
  readonly border?: string;
}

const { transparent } = mvStateLayers;
const { textPrimary, textDisabled, bgSubtle, bgDisabled, border, borderDisabled } = mvSemanticColors;

/**
 * `border` is set for `outline` alone, so the other variants have none until the style gives a
 * colour.
 */
const enabledColors: Record<MvButtonVariant, Colors> = {
  primary: { background: mvGradients.brand, foreground: mvColor.onPrimary },
  secondary: {
    background: withOpacity(mvColor.primary, themeTokens.stateLayers.tintFaint),
    foreground: mvColor.primary,
  },
  gray: { background: bgSubtle, foreground: textPrimary },
  outline: { background: transparent, foreground: textPrimary, border },
  text: { background: transparent, foreground: textPrimary },
};

const filledDisabled = { background: bgDisabled, foreground: textDisabled };
const disabledColors: Record<MvButtonVariant, Colors> = {
  primary: filledDisabled,
  secondary: filledDisabled,
  gray: filledDisabled,
  outline: { background: transparent, foreground: textDisabled, border: borderDisabled },
  text: { background: transparent, foreground: textDisabled },
};

interface Metrics {
  readonly paddingX: number;
  readonly paddingY: number;
  readonly textSize: MvTypographyTextSize;
  readonly spinnerSize: number;
}

/**
 * The side padding of `medium` holds only while no width is given; see `defaultPadding`.
 */
export const mvButtonMetrics: Record<MvButtonSize, Metrics> = {
  small: { paddingX: mvSpace.space16, paddingY: mvSpace.space8, textSize: 'caption', spinnerSize: 14 },
  medium: { paddingX: 81, paddingY: 10, textSize: 'bodyMedium', spinnerSize: 18 },
  large: { paddingX: mvSpace.space16, paddingY: mvSpace.space12, textSize: 'bodyMedium', spinnerSize: 18 },
};

/**
 * For each property the first value that is set wins: the look's, then the style's, then the
 * table's.
 */
export function resolveMvButtonStyle(look: MvButtonLook): CSSProperties {
  const { variant = 'primary', size = 'medium', disabled = false, width, height, style = {} } = look;
  const colors = (disabled ? disabledColors : enabledColors)[variant];
  // A gradient counts for an enabled `primary` button alone. The fills given by the caller have no
  // such condition and stay when the button is disabled.
  const gradient = variant === 'primary' && !disabled ? look.gradient : undefined;
  // A colour from the style draws a border on a variant that has none: `secondary` with 'red'
  // gives 'inset 0 0 0 1px red'.
  const borderColor = style.borderColor ?? colors.border;
  const borderWidth = look.borderWidth ?? style.borderWidth ?? 1;
  return {
    width: width === Number.POSITIVE_INFINITY ? '100%' : width,
    height,
    justifyContent: look.alignment ?? 'center',
    padding: style.padding ?? defaultPadding(mvButtonMetrics[size], width, height),
    borderRadius: look.radius ? presetRadius[look.radius] : (style.radius ?? mvRadius.pill),
    background: look.backgroundColor ?? style.backgroundColor ?? gradient ?? colors.background,
    color: look.foregroundColor ?? colors.foreground,
    // A shadow, since a border takes no room from the content.
    boxShadow: borderColor && `inset 0 0 0 ${borderWidth}px ${borderColor}`,
  };
}

const presetRadius: Record<MvButtonRadius, number> = { full: mvRadius.pill, radius8: mvRadius.small };

/**
 * A given width leaves the sides without padding, and a given height as well leaves none at all.
 * For `medium`: no width gives '10px 81px', width 100 gives '10px 0', and 100 by 40 gives 0. An
 * infinite width counts as given; a height alone changes nothing.
 */
function defaultPadding({ paddingX, paddingY }: Metrics, width: unknown, height: unknown): string | number {
  if (width === undefined) return `${paddingY}px ${paddingX}px`;
  return height === undefined ? `${paddingY}px 0` : 0;
}
