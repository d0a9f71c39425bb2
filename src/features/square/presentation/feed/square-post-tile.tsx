/*
 * Connects a post card to the post's reactions and to navigation. The detail route is prepared as
 * soon as the finger goes down and opened on the tap, with the post handed along so that the page
 * has something to show before its own read is done. `memo` skips a render while post and type are
 * the same objects; changed likes still come through the hook.
 */
import { memo } from 'react';
import { useScreen } from '@/router/use-screen';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { CommunityPostCard } from '@/shared/community/posts/community-post-card';
import { communityPostCoverHeroTag } from '@/shared/community/posts/community-post-cover-hero-tag';
import type { SquarePostFeedType } from '@/shared/community/posts/community-post-repository';
import { usePostReactions } from '@/shared/community/posts/use-post-reactions';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { CommunityPostDetailRoute } from '@/shared/routes/square-routes';

interface SquarePostTileProps {
  readonly post: CommunityPost;
  readonly type: SquarePostFeedType;
}

/** One post of a feed, with its likes as they are now. */
export const SquarePostTile = memo(function SquarePostTile({ post, type }: SquarePostTileProps) {
  const screen = useScreen();
  const { likeCount, liked, isLiking, like } = usePostReactions(post);
  // Goes into both the cover's hero tag and the detail route. It differs by feed,
  // `square-recommend` or `square-following`, so a post shown in both can be told apart.
  const source = `square-${type}`;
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
