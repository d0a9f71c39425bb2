import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { removeCommunityLikedPostLocally } from '@/shared/community/posts/community-liked-posts-local-controller';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostFeedFreshnessOperationProvider,
  communityPostRepositoryProvider,
  isPostGone,
} from '@/shared/community/posts/community-post-repository';
import { communityRemovedPostProvider } from '@/shared/community/posts/community-removed-post';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';

const SHEET_CLOSES_MS = 200;

/** Deletes the viewer's own post everywhere, if they are sure; the page may close meanwhile. */
export async function deleteOwnCommunityPost(
  screen: ScreenContext,
  post: CommunityPost,
  leave: () => void,
): Promise<void> {
  await sleep(SHEET_CLOSES_MS);
  if (!screen.isShown) return;
  const message = pick('删除后将无法恢复，是否确认删除？', 'This cannot be undone. Delete this post?');
  const isSure = await MvModal.showConfirm(screen, message, {
    preset: 'splitAction',
    title: pick('确认删除作品', 'Delete this post?'),
  });
  if (!isSure || !screen.isShown) return;
  const { container } = screen;
  try {
    if (!(await container.read(communityPostRepositoryProvider).deletePost(post.postId))) return;
  } catch (error) {
    // The repository has told the user.
    Log.e('删除动态失败', error);
    // Deleted on another phone, or by a first try whose answer was lost: it goes here, too.
    if (!isPostGone(error)) return;
  }
  container.handle(communityRemovedPostProvider).publish(post.postId);
  void removeCommunityLikedPostLocally(container, post.postId);
  void container.read(communityPostFeedFreshnessOperationProvider)(post.authorId);
  if (screen.isShown) leave();
}
