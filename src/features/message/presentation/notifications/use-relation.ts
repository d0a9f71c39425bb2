import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { useWatch } from '@/core/state/react-binding';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import { interactionMyFollowerIdsProvider } from './my-follower-ids';

export interface Relation {
  /** What the user is to them; null while nobody knows. */
  readonly status: CommunityFollowStatus | null;
  readonly isBusy: boolean;
  readonly isMyFollower: boolean;
}

/** How the user and somebody else stand to each other. */
export function useRelation(authorId: string): Relation {
  const { status, data } = useWatch(communityFollowActionControllerProvider({ authorId }));
  const isMyFollower = useWatch(interactionMyFollowerIdsProvider, (ids) => ids.data?.has(authorId) ?? false);
  return {
    status: data?.status ?? null,
    isBusy: data?.isSubmitting ?? status === 'loading',
    isMyFollower,
  };
}
