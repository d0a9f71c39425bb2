/*
 * Turns a description of a text into one CSS style. The kind decides whether `level` or `size`
 * picks the base from `mvText`, and the tone picks a colour from `tones`. These are merged in a
 * fixed order, later entries replacing earlier ones, with the caller's `style` last.
 */
import type { CSSProperties } from 'react';
import { mvSemanticColors, mvText } from '@/uikit/foundation/theme/mv-theme';

export type MvTypographyKind = 'title' | 'paragraph' | 'link' | 'text';
export type MvTypographyTitleLevel = 'h1' | 'h2' | 'h3' | 'h4' | 'h5' | 'h6';
/**
 * Whatever `mvText` holds besides the title levels, so a size added there is accepted here too.
 */
export type MvTypographyTextSize = Exclude<keyof typeof mvText, MvTypographyTitleLevel>;

const tones = {
  primary: mvSemanticColors.textPrimary,
  secondary: mvSemanticColors.textSecondary,
  tertiary: mvSemanticColors.textTertiary,
  disabled: mvSemanticColors.textDisabled,
  success: mvSemanticColors.success,
  warning: mvSemanticColors.warning,
  error: mvSemanticColors.error,
  info: mvSemanticColors.info,
};

export type MvTypographyTone = keyof typeof tones;

export interface MvTypographyLook {
  readonly kind?: MvTypographyKind;
  /** Of a title. */
  readonly level?: MvTypographyTitleLevel;
  /** Of everything else. */
  readonly size?: MvTypographyTextSize;
  readonly tone?: MvTypographyTone;
  readonly strong?: boolean;
  /** Wins over all that the rest says. */
  readonly style?: CSSProperties;
}

export function resolveMvTypographyStyle({
  kind = 'text',
  level = 'h1',
  size = 'bodyMedium',
  tone = 'primary',
  strong = false,
  style,
}: MvTypographyLook): CSSProperties {
  // A title ignores `size`, and the other kinds ignore `level`. For a link with the tone `error`
  // and a style of `{ color: 'black' }`, the words turn black while the underline keeps the error
  // colour, as `style` replaces only what it names.
  const base = mvText[kind === 'title' ? level : size];
  return {
    ...base,
    ...(strong && { fontWeight: 700 }),
    ...(kind === 'link' && { textDecorationLine: 'underline', textDecorationColor: tones[tone] }),
    color: tones[tone],
    ...style,
  };
}
