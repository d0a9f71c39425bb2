/*
 * Draws the favourite button from the shared snapshot and hands each tap to the action controller.
 * No state is kept here: the optimistic change that `toggle` makes to the snapshot comes back
 * through the watch. Until the counts are there, the star is off and the count is 0.
 */
import { pick } from '@/core/l10n/pick';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { ensureCommunityLogin, isGuest } from '../ensure-community-login';
import { CommunityActionButton } from './community-action-button';
import { communityTargetFavoriteActionControllerProvider } from './community-target-favorite-action-controller';
import { communityTargetSnapshotControllerProvider } from './community-target-snapshot-controller';

/** Keeps a target among the favourites, and says how many do. */
export function CommunityTargetFavoriteAction({ target }: { readonly target: CommunityTarget }) {
  const screen = useScreen();
  const snapshot = useWatch(communityTargetSnapshotControllerProvider(target), ({ data }) => data);
  const action = useHandle(communityTargetFavoriteActionControllerProvider(target));
  const keep = async () => {
    // Must be asked before the login, after which nobody is a guest any more. It keeps a guest who
    // signs in from losing a favourite that the account already had.
    const onlyOn = isGuest(screen);
    if (action.state || !(await ensureCommunityLogin(screen))) return;
    await action.toggle({ onlyOn });
  };
  return (
    <CommunityActionButton
      icon={AppSvgIcon.dramaFavoriteStar}
      isOn={snapshot?.favorited ?? false}
      count={snapshot?.favoriteCount ?? 0}
      label={pick('收藏', 'Favorite')}
      onTap={keep}
    />
  );
}
