/*
 * Draws the given number as text in a pill, between the pictures of a honeycomb and a cap, with a
 * crown beside the pill in the same wrapper. It keeps no state and runs no script for the light,
 * and the number is printed just as it comes in.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { h, w } from '@/uikit/foundation/design-units';
import styles from './mine-profile-pretty-no-badge.module.css';

/** A premium number on its owner's page: light sweeps over it now and then. */
export function MineProfilePrettyNoBadge({ number }: { readonly number: string }) {
  return (
    <span className={styles.badge}>
      <span className={styles.pill}>
        <span className={styles.honeycomb}>
          <MvSvg icon={AppSvgIcon.minePrettyNoHoneycomb} width={w(23)} height="100%" fit="cover" />
        </span>
        <MvSvg icon={AppSvgIcon.minePrettyNoLiangCap} width={w(24)} height={h(14)} fit="fill" />
        <span className={styles.number}>{number}</span>
      </span>
      <span className={styles.crown}>
        <MvSvg icon={AppSvgIcon.minePrettyNoCrown} size={w(16)} />
      </span>
    </span>
  );
}
