/*
 * Lays out the head of a profile and chooses what its picture and name do when tapped. Two
 * questions are kept apart: whether the viewer is signed in, which steers the picture, and whether
 * there is a profile at all, which steers the name and hides the levels.
 */
import { truncateEnd } from '@/core/format/truncate';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { MineAnchorLevelBadge } from '@/shared/badges/mine-anchor-level-badge';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { EditProfileRoute } from '@/shared/routes/profile-routes';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { avatarOf } from './avatar-of';
import { MineId } from './mine-id';
import styles from './profile-identity.module.css';

export interface ProfileIdentityProps {
  /** Null for a guest's own page, which leads to the login. */
  readonly profile: CurrentUserProfile | null;
  /**
   * Matters just for a missing picture, which its owner can add by a tap.
   */
  readonly isOwn: boolean;
}

/** Who the profile belongs to: picture, name, number and levels. */
export function ProfileIdentity({ profile, isOwn }: ProfileIdentityProps) {
  const screen = useScreen();
  const avatar = avatarOf(profile);
  const name = truncateEnd(profile?.nickName ?? profile?.username ?? '');
  // This is about the viewer, not the profile: a guest who looks at somebody else's page is one
  // too.
  const isGuest = useWatch(currentUserIdProvider, (id) => id === null);
  const logIn = () => void AppRouteFacade.pushLogin(screen);
  // Undefined for other people's profiles and for an owner who has a picture already.
  const addPicture = isOwn && avatar === '' ? () => void screen.push(EditProfileRoute.to({})) : undefined;
  // The login comes first because a guest's own page has no picture either, and would otherwise
  // open the editor.
  const tapAvatar = isGuest ? logIn : addPicture;
  return (
    <div className={styles.identity}>
      <MvAvatar
        url={avatar}
        size={w(74)}
        borderColor="#fff"
        borderWidth={1}
        backgroundColor="#f5f6fa"
        enablePreview
        heroTagPrefix="mine-profile-avatar"
        {...(tapAvatar && { onTap: tapAvatar })}
      />
      <div className={styles.words}>
        <MvTapSurface className={styles.name} onTap={profile ? undefined : logIn}>
          <span>{name || pick('登录', 'Login')}</span>
          <MvGenderBadge gender={profile?.gender ?? 0} />
        </MvTapSurface>
        <MineId profile={profile} />
        {profile && (
          <div className={styles.levels}>
            <MvUserLevelBadge level={profile.level} />
            <MineAnchorLevelBadge level={profile.anchorLevel} />
          </div>
        )}
      </div>
    </div>
  );
}
