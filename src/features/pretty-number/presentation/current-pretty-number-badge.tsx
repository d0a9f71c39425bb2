/*
 * Shows a number after the premium icon. It holds no state and neither checks nor formats the
 * number, so an empty string leaves the icon alone.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import styles from './current-pretty-number-badge.module.css';

/** A number as its owner sees it: in gold. */
export function CurrentPrettyNumberBadge({ number }: { readonly number: string }) {
  return (
    <span className={styles.badge}>
      <span className={styles.icon}>
        <MvSvg icon={AppSvgIcon.premiumNumber} size={w(46)} />
      </span>
      <span className={styles.number}>{number}</span>
    </span>
  );
}
