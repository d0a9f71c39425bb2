/*
 * Draws the like button from the shared snapshot and passes each tap to the like controller. Login
 * comes first, then `toggle`, whose optimistic change reaches the button through the watched
 * snapshot. When the service refuses, the rejection leaves `like` for whoever holds the promise
 * given to `onTap`.
 */
import { pick } from '@/core/l10n/pick';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { ensureCommunityLogin, isGuest } from '../ensure-community-login';
import { CommunityActionButton } from './community-action-button';
import { communityTargetLikeActionControllerProvider } from './community-target-like-action-controller';
import { communityTargetSnapshotControllerProvider } from './community-target-snapshot-controller';

/** Likes a target, and says how many do. */
export function CommunityTargetLikeAction({ target }: { readonly target: CommunityTarget }) {
  const screen = useScreen();
  const snapshot = useWatch(communityTargetSnapshotControllerProvider(target), ({ data }) => data);
  const action = useHandle(communityTargetLikeActionControllerProvider(target));
  const like = async () => {
    const onlyOn = isGuest(screen);
    // A tap during a running like ends here, before any login is asked for. `toggle` checks the
    // state again, because another tap may have got ahead during the wait.
    if (action.state || !(await ensureCommunityLogin(screen))) return;
    await action.toggle({ onlyOn });
  };
  return (
    <CommunityActionButton
      icon={AppSvgIcon.dramaLike}
      isOn={snapshot?.liked ?? false}
      count={snapshot?.likeCount ?? 0}
      label={pick('点赞', 'Like')}
      onTap={like}
    />
  );
}
