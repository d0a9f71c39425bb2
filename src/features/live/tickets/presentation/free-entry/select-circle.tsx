import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import styles from './select-circle.module.css';

/** Whether something is chosen among several. What lies around it takes the taps. */
export function LiveStreamingPaidSettingsSelectCircle({ isSelected }: { readonly isSelected: boolean }) {
  return (
    <span className={`${styles.circle} ${isSelected ? styles.selected : ''}`} aria-hidden="true">
      {isSelected && <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={w(10)} color="#fff" />}
    </span>
  );
}
