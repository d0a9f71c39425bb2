import { CommunityTarget } from '@/core/network/api/community/community-target';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '../../account/current-user-id';
import { ensureCommunityLogin, isGuest } from '../ensure-community-login';
import { communityTargetLikeActionControllerProvider } from '../reactions/community-target-like-action-controller';
import { communityTargetSnapshotControllerProvider } from '../reactions/community-target-snapshot-controller';
import { syncCommunityLikedPostsLocalAfterToggle } from './community-liked-posts-local-controller';
import type { CommunityPost } from './community-post';

/** What is counted of a post now, and the way to like it. A guest sees the counts that the post came with. */
export function usePostReactions(post: CommunityPost) {
  const screen = useScreen();
  const container = useContainer();
  const target = CommunityTarget.post(post.postId);
  const action = communityTargetLikeActionControllerProvider(target);
  const isMember = useWatch(currentUserIdProvider, (id) => id !== null);
  const snapshot = useWatch(communityTargetSnapshotControllerProvider(target), ({ data }) => data);
  const isLiking = useWatch(action);
  const now = (isMember && snapshot) || post;
  return {
    likeCount: now.likeCount,
    liked: isMember && (now.liked ?? false),
    isLiking,
    /** With the replies. */
    commentTotal: now.commentCount + now.replyCount,
    /** Answers false for a guest who stays one. */
    async like(): Promise<boolean> {
      const onlyOn = isGuest(screen);
      if (!(await ensureCommunityLogin(screen))) return false;
      const viewerId = container.read(currentUserIdProvider);
      await container.handle(action).toggle({ onlyOn });
      // Whoever has signed in meanwhile has a list of their own.
      if (container.read(currentUserIdProvider) === viewerId)
        await syncCommunityLikedPostsLocalAfterToggle(container, post);
      return true;
    },
  };
}
