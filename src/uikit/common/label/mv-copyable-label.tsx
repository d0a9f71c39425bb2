/*
 * Shows an optional label, a value and a copy icon in one row that is a single tap target. A tap
 * hands the value to `copyText` together with the screen and the text that says it was copied.
 */
import { useScreen } from '@/router/use-screen';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { withOpacity } from '@/uikit/foundation/theme/with-opacity';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { copyText } from '../copy/copy-text';
import { MvSvg, MvSvgSize } from '../image/mv-svg';
import { MvSvgIcon } from '../image/mv-svg-icon';
import styles from './mv-copyable-label.module.css';

export interface MvCopyableLabelProps {
  /** Stands in front of the value, unless it is empty. */
  readonly label?: string;
  /**
   * Copied exactly as given, without the label: with `ID` before `123`, the tap copies `123`.
   */
  readonly value: string;
  readonly fontSize?: Length;
  /**
   * Colours the value, and the label at 0.8 of its opacity. The icon keeps the secondary text
   * colour whatever is given here.
   */
  readonly color?: string;
  /**
   * Anything but `start` also puts the `wide` class on the value.
   */
  readonly textAlign?: 'start' | 'right' | 'end' | 'justify';
}

/** A number that people take elsewhere: a tap anywhere on it copies it whole. */
export function MvCopyableLabel({
  label = '',
  value,
  fontSize,
  color = mvColor.textSecondary,
  textAlign = 'start',
}: MvCopyableLabelProps) {
  const screen = useScreen();
  return (
    <MvTapSurface
      className={styles.row}
      style={{ fontSize, color }}
      onTap={() => copyText(screen, value, MvUikitTexts.copied)}
    >
      {label && (
        <span className={styles.label} style={{ color: withOpacity(color, 0.8) }}>
          {label}
        </span>
      )}
      <span className={`${styles.value} ${textAlign === 'start' ? '' : styles.wide}`} style={{ textAlign }}>
        {value}
      </span>
      <MvSvg icon={MvSvgIcon.copy} size={MvSvgSize.sm} color={withOpacity(mvColor.textSecondary, 0.8)} />
    </MvTapSurface>
  );
}
