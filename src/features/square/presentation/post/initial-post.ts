import type { CommunityPost } from '@/shared/community/posts/community-post';
import type { CommunityPostDetailExtra } from '@/shared/routes/square-routes';

/** The post as the list knows it that the page was opened from; null when it is another one's. */
export function initialPostOf(
  postId: string,
  extra: CommunityPostDetailExtra | undefined,
): CommunityPost | null {
  return extra?.post.postId.trim() === postId.trim() ? extra.post : null;
}
