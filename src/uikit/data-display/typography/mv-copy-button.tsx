/*
 * Draws a copy icon that, when tapped, hands the text and the toast's message to `copyText`
 * together with the current screen. The tooltip wraps the tap surface, so the surface alone takes
 * the tap.
 */
import { useScreen } from '@/router/use-screen';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTooltip } from '@/uikit/common/tooltip/mv-tooltip';
import { mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-copy-button.module.css';

export interface MvTypographyCopyable {
  /** What is copied. */
  readonly text: string;
  readonly tooltip: string;
  /**
   * The button shows nothing but an icon, so its name for a screen reader has to come from here.
   */
  readonly semanticsLabel: string;
  readonly toastMessage: string;
}

export function MvCopyButton({ text, tooltip, semanticsLabel, toastMessage }: MvTypographyCopyable) {
  // Hooks run only while rendering, so the screen is read here and kept for the tap handler.
  const screen = useScreen();
  return (
    <MvTooltip message={tooltip}>
      <MvTapSurface
        className={styles.button}
        aria-label={semanticsLabel}
        onTap={() => copyText(screen, text, toastMessage)}
      >
        <MvSvg icon={MvSvgIcon.copy} size={18} color={mvSemanticColors.textSecondary} />
      </MvTapSurface>
    </MvTooltip>
  );
}
