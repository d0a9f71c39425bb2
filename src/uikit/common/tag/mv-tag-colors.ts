/*
 * Picks a tag's background and foreground from its variant and state. Disabled is decided first
 * and looks the same for every variant; neutral comes next and looks the same whether selected or
 * not.
 */
import { mvColor, mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { themeTokens } from '@/uikit/foundation/theme/theme-tokens';
import { withOpacity } from '@/uikit/foundation/theme/with-opacity';

export type MvTagVariant = 'neutral' | 'primary' | 'success' | 'warning' | 'error';
export type MvTagState = 'normal' | 'selected' | 'disabled';

interface Colors {
  readonly background: string;
  readonly foreground: string;
}

const { bgDisabled, textDisabled, bgInput, textPrimary, success, warning, error } = mvSemanticColors;
const { tintLight, tintMedium } = themeTokens.stateLayers;

/**
 * Needs an entry for each variant except neutral, which has returned before the lookup. The colour
 * serves as the text and, made translucent, as the background.
 */
const tints = { primary: mvColor.primary, success, warning, error };

export function resolveMvTagColors(variant: MvTagVariant, state: MvTagState): Colors {
  if (state === 'disabled') return { background: bgDisabled, foreground: textDisabled };
  if (variant === 'neutral') return { background: bgInput, foreground: textPrimary };
  const foreground = tints[variant];
  const tint = state === 'selected' ? tintMedium : tintLight;
  return { background: withOpacity(foreground, tint), foreground };
}
