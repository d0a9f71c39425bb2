/*
 * Draws one person as a row with avatar, name, badges and signature, and opens their profile on a
 * tap. The user details may be missing altogether, so every field has a fallback, while the user
 * id is needed for the tap. Whatever the caller passes as children, such as a relation button,
 * goes at the end of the row.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import type { CommunityFollowListItem } from '@/shared/community/follows/community-follow-list-item';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-follow-list-item-tile.module.css';

export interface MineFollowListItemTileProps {
  readonly person: CommunityFollowListItem;
  readonly children?: ReactNode;
}

const DEACTIVATED = 3;

/** Somebody in a list of people, who leads to their profile. */
export function MineFollowListItemTile({ person: { userId, user }, children }: MineFollowListItemTileProps) {
  const screen = useScreen();
  // A deactivated account hides its nickname even if one is still sent. For others a missing or
  // blank nickname gives the default, since '  ' trims to '' and `||` passes over it.
  const name =
    user?.status === DEACTIVATED
      ? pick('已注销用户', 'Deactivated user')
      : user?.nickName?.trim() || pick('墨凡用户', 'Morvane User');
  return (
    <MvTapSurface className={styles.row} onTap={() => void AppRouteFacade.pushUserProfile(screen, userId)}>
      <MvAvatar url={user?.avatarUrl ?? ''} size={w(44)} />
      <div className={styles.words}>
        <div className={styles.name}>{name}</div>
        <div className={styles.more}>
          <MvGenderBadge gender={user?.gender ?? 0} />
          <MvUserLevelBadge level={user?.level ?? null} />
          <span className={styles.signature}>{user?.signature?.trim()}</span>
        </div>
      </div>
      {children}
    </MvTapSurface>
  );
}
