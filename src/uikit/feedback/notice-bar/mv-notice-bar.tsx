import type { ReactNode } from 'react';
import { MvTooltip } from '@/uikit/common/tooltip/mv-tooltip';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-notice-bar.module.css';

export type MvNoticeBarVariant = 'neutral' | 'prime' | 'info' | 'success' | 'warning' | 'error';

export interface MvNoticeBarAction {
  /** Without more than blanks there is no action. */
  readonly label: string;
  readonly onPressed?: (() => void) | undefined;
}

interface MvNoticeBarLook {
  readonly variant: MvNoticeBarVariant;
  /** Stands in the place of the status glyph; `neutral` and `prime` have none. */
  readonly leading?: ReactNode;
  /** A tap anywhere on the bar runs it. It takes the place of the close control. */
  readonly action?: MvNoticeBarAction | undefined;
  readonly onClose?: (() => void) | undefined;
  readonly foregroundColor?: string | undefined;
  readonly iconColor?: string | undefined;
}

export type MvNoticeBarProps = MvNoticeBarLook &
  (
    | { readonly message: string; readonly content?: undefined }
    | { readonly message?: undefined; readonly content: ReactNode }
  );

const circle = 'M5 50a45 45 0 1 1 90 0 45 45 0 1 1-90 0';

/** Of the variants that speak of a status. */
const glyphs: Partial<Record<MvNoticeBarVariant, string>> = {
  info: `${circle}M49.2 32a.8.8 0 1 1 1.6 0 .8.8 0 1 1-1.6 0M50 46V72`,
  success: `${circle}M28 52 44 68 74 36`,
  warning: 'M50 10 90 90H10ZM50 36V62M50 78h.01',
  error: `${circle}M36 36 64 64M64 36 36 64`,
};

/** Tells something in one row of the page that it stands in, for as long as the page leaves it there. */
export function MvNoticeBar({
  variant,
  leading,
  action,
  onClose,
  foregroundColor = mvSemanticColors.textPrimary,
  iconColor = mvSemanticColors.textPrimary,
  ...notice
}: MvNoticeBarProps) {
  const run = action?.label.trim() ? action.onPressed : undefined;
  const glyph = leading ?? (glyphs[variant] && <LineGlyph path={glyphs[variant]} strokeWidth={10} />);
  return (
    // For a finger the whole bar; for a keyboard and a screen reader the action alone.
    <MvTapSurface
      onTap={run}
      role={variant === 'neutral' ? undefined : 'status'}
      tabIndex={undefined}
      className={`${styles.bar} ${styles[variant]}`}
      style={{ color: foregroundColor }}
    >
      {glyph && (
        <div className={styles.leading} style={{ color: iconColor }}>
          {glyph}
        </div>
      )}
      <div className={styles.message}>{notice.content ?? notice.message}</div>
      {run ? (
        <MvTapSurface onTap={run} className={styles.action}>
          {action?.label}
        </MvTapSurface>
      ) : (
        <MvTooltip message={MvUikitTexts.close}>
          <MvTapSurface onTap={onClose ?? nothing} aria-label={MvUikitTexts.close} className={styles.close}>
            <LineGlyph path="M28 28 72 72M72 28 28 72" strokeWidth={12} />
          </MvTapSurface>
        </MvTooltip>
      )}
    </MvTapSurface>
  );
}

function nothing() {}
