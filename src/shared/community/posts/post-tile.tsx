import { memo } from 'react';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { CommunityPostDetailRoute } from '@/shared/routes/square-routes';
import type { CommunityPost } from './community-post';
import { CommunityPostCard } from './community-post-card';
import { communityPostCoverHeroTag } from './community-post-cover-hero-tag';
import { usePostReactions } from './use-post-reactions';

interface PostTileProps {
  readonly post: CommunityPost;
  /** Where it stands, so that its cover flies from there into the post's page. */
  readonly source: string;
}

/** One post of a feed, with its likes as they are now. */
export const PostTile = memo(function PostTile({ post, source }: PostTileProps) {
  const screen = useScreen();
  const { likeCount, liked, isLiking, like } = usePostReactions(post);
  return (
    <CommunityPostCard
      post={post}
      likeCount={likeCount}
      liked={liked}
      likeBusy={isLiking}
      onLike={like}
      onTapDown={() => screen.navigator.prepare(CommunityPostDetailRoute.at({ postId: post.postId }))}
      onTap={() => AppRouteFacade.pushCommunityPostDetail(screen, post.postId, { post, source })}
      onAuthorTap={() => AppRouteFacade.pushUserProfile(screen, post.authorId)}
      heroTag={communityPostCoverHeroTag(post.postId, source)}
    />
  );
});
