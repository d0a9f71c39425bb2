/*
 * Draws a fixed picture with the caller's message below it; it keeps no state, and the words are
 * up to whoever shows the list.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import styles from './fan-club-list-empty-body.module.css';

/** Stands where a list of fan-club members has none. */
export function FanClubListEmptyBody({ message }: { readonly message: string }) {
  return (
    <div className={styles.body}>
      <MvSvg icon={AppSvgIcon.mineNull} size={w(160)} />
      {message}
    </div>
  );
}
