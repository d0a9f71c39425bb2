/** What stands at the foot of either tab. */
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import styles from './action-bars.module.css';

/**
 * The submit bar's colour unless a caller passes another.
 */
export const TICKET_COLOR = '#ff0c71';
/**
 * The confirm button's faded background repeats this colour in decimal, 185 92 255, at an opacity
 * of 0.3. Whoever changes one has to change the other.
 */
export const MONTHLY_COLOR = '#b95cff';

export interface LiveStreamingPaidSettingsSubmitBarProps {
  readonly label: string;
  readonly onPressed: () => void;
  readonly color?: string;
  readonly loading?: boolean;
}

/**
 * A single button across the whole width. It has no disabled state, so `onPressed` has to cope
 * with input that isn't ready to be submitted.
 */
export function LiveStreamingPaidSettingsSubmitBar({
  label,
  onPressed,
  color = TICKET_COLOR,
  loading = false,
}: LiveStreamingPaidSettingsSubmitBarProps) {
  return (
    <div className={styles.bar}>
      <MvButton
        size="large"
        radius="full"
        width="100%"
        backgroundColor={color}
        foregroundColor="#fff"
        label={label}
        loading={loading}
        onPressed={onPressed}
      />
    </div>
  );
}

export interface LiveStreamingPaidSettingsMonthlyEnabledActionBarProps {
  readonly leftLabel?: string;
  readonly onLeft: () => void;
  readonly onConfirm: () => void;
  /** There is something to confirm. */
  readonly isChanged: boolean;
  /**
   * Disables the left button and puts the confirm button into its loading state, so the left
   * action can't be started while the other is under way.
   */
  readonly loading: boolean;
}

/**
 * Puts a secondary action beside the confirm button. Confirming needs a change: without one the
 * button is both faded and disabled, while the left action stays available unless something is
 * loading.
 */
export function LiveStreamingPaidSettingsMonthlyEnabledActionBar({
  leftLabel = pick('取消月票', 'Cancel monthly'),
  onLeft,
  onConfirm,
  isChanged,
  loading,
}: LiveStreamingPaidSettingsMonthlyEnabledActionBarProps) {
  return (
    <div className={`${styles.bar} ${styles.choice}`}>
      <MvButton
        variant="outline"
        radius="full"
        style={{ padding: '10px 12px' }}
        foregroundColor={mvColor.textPrimary}
        label={leftLabel}
        disabled={loading}
        onPressed={onLeft}
      />
      <MvButton
        radius="full"
        width="100%"
        backgroundColor={isChanged ? MONTHLY_COLOR : 'rgb(185 92 255 / 0.3)'}
        foregroundColor="#fff"
        label={pick('确认', 'Confirm')}
        disabled={!isChanged}
        loading={loading}
        onPressed={onConfirm}
      />
    </div>
  );
}
