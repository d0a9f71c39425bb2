/*
 * Lays one full-width button into a bar at the foot of a sheet; the label, the action and both
 * states come from the caller, and nothing is kept here.
 */
import { MvButton } from '@/uikit/common/button/mv-button';
import { r, w } from '@/uikit/foundation/design-units';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import styles from './live-fan-club-bottom-bar.module.css';

export interface LiveFanClubBottomBarProps {
  readonly label: string;
  readonly onPressed: () => void;
  /**
   * Shown as the button's loading state, separately from `disabled`.
   */
  readonly busy: boolean;
  readonly disabled?: boolean;
}

/** The one thing to do on a club's sheet. */
export function LiveFanClubBottomBar({ label, onPressed, busy, disabled }: LiveFanClubBottomBarProps) {
  return (
    <div className={styles.bar}>
      <MvButton
        label={label}
        onPressed={onPressed}
        loading={busy}
        disabled={disabled}
        width="100%"
        height={w(44)}
        gradient={mvAccentGradient}
        style={{ radius: r(37) }}
      />
    </div>
  );
}
