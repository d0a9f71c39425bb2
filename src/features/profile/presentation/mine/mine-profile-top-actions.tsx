/*
 * Draws the two tap surfaces at the top of a user's own profile. One leads to the edit page or,
 * for a guest, to the login; the other calls the handler that the parent passes in. Whether the
 * panel is open is the parent's business, and nothing of it is kept here.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { EditProfileRoute } from '@/shared/routes/profile-routes';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-profile-top-actions.module.css';

export interface MineProfileTopActionsProps {
  readonly onOpenPanel: () => void;
}

/** To edit the profile, as long as it can be seen, and to everything else. */
export function MineProfileTopActions({ onOpenPanel }: MineProfileTopActionsProps) {
  const screen = useScreen();
  // Only null makes a guest: an id of any other value leads to the edit page.
  const isGuest = useWatch(currentUserIdProvider, (id) => id === null);
  // With null as id a tap pushes the login, with 'anna' the edit route. Nothing here goes on to
  // the edit page once the login is done.
  const edit = () => void (isGuest ? AppRouteFacade.pushLogin(screen) : screen.push(EditProfileRoute.to({})));
  return (
    <div className={styles.actions}>
      <MvTapSurface
        className={`${styles.action} ${styles.edit}`}
        aria-label={pick('编辑资料', 'Edit profile')}
        onTap={edit}
      >
        <MvSvg icon={AppSvgIcon.icEdit} size={w(18)} color="#fff" />
      </MvTapSurface>
      <MvTapSurface className={styles.action} aria-label={pick('更多', 'More')} onTap={onOpenPanel}>
        <MvSvg icon={AppSvgIcon.alignTextRight} size={w(18)} color="#fff" />
      </MvTapSurface>
    </div>
  );
}
