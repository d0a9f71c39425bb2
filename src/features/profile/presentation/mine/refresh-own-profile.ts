import { sleep } from '@/core/async/sleep';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { communityLikedPostsLocalControllerProvider } from '@/shared/community/posts/community-liked-posts-local-controller';
import { mineFollowStatsControllerProvider } from '../identity/mine-follow-stats-controller';
import { mineDynamicFeedControllerProvider, mineLikesFeedControllerProvider } from '../posts/profile-posts';

/** The indicator stays no longer; what has been begun goes on behind it. */
const MOST_MS = 800;

/** Reads the signed-in user's profile anew, and then what it shows. Ends when the indicator may close; never fails. */
export async function refreshOwnProfile(container: Container): Promise<void> {
  await Promise.race([readProfile(container), sleep(MOST_MS)]);
}

async function readProfile(container: Container): Promise<void> {
  const actions = container.read(currentUserActionsProvider);
  const userId = container.read(currentUserIdProvider);
  try {
    if (!userId) return await actions.reload();
    await actions.refreshUser({ force: true });
    void readContent(container, userId);
  } catch (error) {
    Log.w('下拉刷新个人资料失败', error);
  }
}

async function readContent(container: Container, userId: string): Promise<void> {
  const posts = mineDynamicFeedControllerProvider(userId);
  const liked = mineLikesFeedControllerProvider(userId);
  // What nobody has looked at yet is read when somebody does.
  await Promise.all([
    container.exists(posts) && container.handle(posts).load(true),
    container.exists(liked) && container.handle(liked).load(true),
    container.handle(mineFollowStatsControllerProvider(userId)).refresh(),
  ]);
  await container.handle(communityLikedPostsLocalControllerProvider).pruneUnliked();
}
