import type { CommunityPostDto } from '@/core/network/api/community/community-post-dto';

/** A post as the service last described it. What is counted and liked now is its target's snapshot. */
export type CommunityPost = CommunityPostDto;

declare module '@/shared/routes/passed-records' {
  interface PassedRecords {
    CommunityPost: CommunityPost;
  }
}

/** The post with the viewer's like as it is now; whoever likes or dislikes it has been told what they have kept, too. */
export function withLikeState(post: CommunityPost, liked: boolean, likeCount: number): CommunityPost {
  return { ...post, liked, likeCount, favorited: post.favorited ?? false };
}
