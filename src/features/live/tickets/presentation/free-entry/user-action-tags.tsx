/** The small pills that do something about a person or a list. */
import { pick } from '@/core/l10n/pick';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './user-action-tags.module.css';

export interface LiveStreamingPaidSettingsUserActionTagProps {
  readonly label: string;
  /**
   * Also the name of a class in the stylesheet, so a new look needs a class of the same name
   * there.
   */
  readonly look: 'filled' | 'secondary';
  readonly onTap: () => void;
}

/**
 * Has no disabled state: a tap during another change still reaches the controller, which answers
 * `busy`.
 */
export function LiveStreamingPaidSettingsUserActionTag({
  label,
  look,
  onTap,
}: LiveStreamingPaidSettingsUserActionTagProps) {
  return (
    <MvTapSurface className={`${styles.tag} ${styles[look]}`} onTap={onTap}>
      {label}
    </MvTapSurface>
  );
}

export interface LiveStreamingPaidSettingsFreeUsersActionGroupProps {
  readonly onMultiSelect: () => void;
  /**
   * Called straight from the tap. Asking whether it is meant is left to the owner, as the
   * candidates view does with its dialog.
   */
  readonly onFreeAll: () => void;
}

export function LiveStreamingPaidSettingsFreeUsersActionGroup({
  onMultiSelect,
  onFreeAll,
}: LiveStreamingPaidSettingsFreeUsersActionGroupProps) {
  return (
    <div className={styles.group}>
      <MvTapSurface className={styles.outline} onTap={onMultiSelect}>
        {pick('多选', 'Multi-select')}
      </MvTapSurface>
      <MvTapSurface className={styles.outline} onTap={onFreeAll}>
        {pick('一键免费', 'Free all')}
      </MvTapSurface>
    </div>
  );
}
