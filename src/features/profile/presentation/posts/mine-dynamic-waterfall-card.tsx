/*
 * Joins one post to the shared CommunityPostCard: the reactions come from usePostReactions, and a
 * tap leads to the detail page. A list may replace what a tap does and may ask to hear of changed
 * likes. The default, openProfilePost, is exported so that another way of opening a post can end
 * on the same route.
 */
import { memo } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { CommunityPostCard } from '@/shared/community/posts/community-post-card';
import { communityPostCoverHeroTag } from '@/shared/community/posts/community-post-cover-hero-tag';
import { usePostReactions } from '@/shared/community/posts/use-post-reactions';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { CommunityPostDetailRoute } from '@/shared/routes/square-routes';

export interface MineDynamicWaterfallCardProps {
  readonly post: CommunityPost;
  /**
   * The card is memoised, so a list should pass the same function each time; a new one makes the
   * card render again.
   */
  readonly onOpen?: (screen: ScreenContext, post: CommunityPost) => unknown;
  /** The viewer has liked it, or has taken that back. */
  readonly onLiked?: (screen: ScreenContext, post: CommunityPost) => void;
}

/** Where the covers fly from. */
const SOURCE = 'mine';

/**
 * The source is the one that the card's heroTag is made with. Change both together, or the cover
 * has no counterpart to fly from.
 */
export const openProfilePost = (screen: ScreenContext, post: CommunityPost) =>
  AppRouteFacade.pushCommunityPostDetail(screen, post.postId, { post, source: SOURCE });

/** One post of a profile. Its author leads nowhere: a profile opens no further one. */
export const MineDynamicWaterfallCard = memo(function MineDynamicWaterfallCard({
  post,
  onOpen = openProfilePost,
  onLiked,
}: MineDynamicWaterfallCardProps) {
  const screen = useScreen();
  const { likeCount, liked, isLiking, like } = usePostReactions(post);
  return (
    <CommunityPostCard
      post={post}
      likeCount={likeCount}
      liked={liked}
      likeBusy={isLiking}
      onLike={async () => {
        // A falsy answer from like() is not passed on. The post is the one the card was given, so
        // a listener has to look up elsewhere whether it is liked now.
        if (await like()) onLiked?.(screen, post);
      }}
      onTapDown={() => screen.navigator.prepare(CommunityPostDetailRoute.at({ postId: post.postId }))}
      onTap={() => void onOpen(screen, post)}
      heroTag={communityPostCoverHeroTag(post.postId, SOURCE)}
    />
  );
});
