/** Sizes that some pages call by older names. They follow the frame, as the tokens don't. */
import { r, sp, w } from '../design-units';
import { mvSemanticColors } from './mv-theme';

export const MvDimens = { radiusL: r(16), radiusXL: r(24) };

/** `vl` is the height of an empty gap. */
export const MvSpacings = { xl: w(24), vl: w(16) };

const color = mvSemanticColors.textPrimary;

export const MvTextStyles = {
  displayMedium: { fontSize: sp(28), fontWeight: 700, color },
  displaySmall: { fontSize: sp(24), fontWeight: 700, color },
  headlineMedium: { fontSize: sp(20), fontWeight: 600, color },
  bodyMedium: { fontSize: sp(14), fontWeight: 400, color },
  bodySmall: { fontSize: sp(12), fontWeight: 400, color: mvSemanticColors.textSecondary },
};
