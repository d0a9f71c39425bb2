/*
 * Shows the viewer's relation to one person as a button and toggles it on a tap. The follow action
 * controller for that person holds the live status, and relationLook turns it, with the list and
 * the listed status, into the look that sets label, colours and padding. A tap confirms where
 * needed, toggles, and then reports the resulting status to the parent.
 */
import { pick } from '@/core/l10n/pick';
import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { confirmToUnfollow } from '@/shared/community/follows/community-follow-action';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import type { CommunityFollowListItem } from '@/shared/community/follows/community-follow-list-item';
import { MvButton } from '@/uikit/common/button/mv-button';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { type MineFollowListType, type RelationLook, relationLook } from '../../domain/relation-look';

export interface MineFollowRelationButtonProps {
  readonly list: MineFollowListType;
  readonly person: CommunityFollowListItem;
  readonly onChanged: (status: CommunityFollowStatus) => void;
}

/**
 * 'following' names the state while 'mutual' names the action, yet a tap on either one unfollows.
 */
const labels: Record<RelationLook, () => string> = {
  following: () => pick('已关注', 'Following'),
  mutual: () => pick('取消关注', 'Unfollow'),
  follow: () => pick('关注', 'Follow'),
  followBack: () => pick('回关', 'Follow Back'),
};

/** What the viewer is to somebody in one of their own lists, and the way to change it. */
export function MineFollowRelationButton({
  list,
  person: { userId, status: listed },
  onChanged,
}: MineFollowRelationButtonProps) {
  const screen = useScreen();
  const container = useContainer();
  // A fan's row says what the fan is to the viewer, and the other way round only of friends.
  const relation = communityFollowActionControllerProvider({
    authorId: userId,
    initialStatus: list === 'followers' && listed !== 'mutual' ? undefined : listed,
  });
  const { data } = useWatch(relation);
  // Until a status is known the person counts as not followed, which reads 'Follow Back' among
  // fans. In the 'following' list, somebody listed as 'mutual' keeps that look while the live
  // status is 'following'.
  const look = relationLook(list, data?.status ?? 'unfollowed', listed);
  const isFollowed = look === 'following' || look === 'mutual';
  const tap = async () => {
    // Unfollowing asks first and stops on a refusal; following goes ahead at once.
    if (isFollowed && !(await confirmToUnfollow(screen))) return;
    // The confirmation can take any length of time, and the screen may be gone by then; in that
    // case nothing is changed.
    if (!screen.isShown) return;
    // The repository tells the user what goes wrong.
    await container.handle(relation).toggle();
    // Read again from the container, because the `data` of this render is from before the toggle.
    // Without data there is no status to report, and the parent isn't called.
    const now = container.read(relation).data;
    if (now) onChanged(now.status);
  };
  return (
    <MvButton
      variant="outline"
      size="small"
      label={labels[look]()}
      foregroundColor={isFollowed ? '#333' : mvAccent}
      loading={data?.isSubmitting ?? false}
      style={{
        borderColor: isFollowed ? '#d9d9d9' : mvAccent,
        borderWidth: 0.5,
        padding: `${h(4)} ${w(isFollowed ? 8 : 14)}`,
        textStyle: { fontSize: sp(12), fontWeight: 400 },
      }}
      onPressed={() => void tap()}
    />
  );
}
