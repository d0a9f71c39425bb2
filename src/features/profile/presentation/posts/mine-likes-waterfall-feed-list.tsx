import { pick } from '@/core/l10n/pick';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { MineDynamicWaterfallCard } from './mine-dynamic-waterfall-card';
import { dropIfUnliked, openLikedPost } from './open-liked-post';
import { ProfilePostList } from './profile-post-list';
import { mineLikesFeedControllerProvider } from './profile-posts';

/** The posts that the viewer likes. One that they like no longer leaves at once, one that is gone when it is opened. */
export function MineLikesWaterfallFeedList({ userId }: { readonly userId: string }) {
  return (
    <ProfilePostList
      feed={mineLikesFeedControllerProvider(userId)}
      card={likedPost}
      emptyMessage={pick('还没有喜欢的内容～', 'No liked content yet.')}
    />
  );
}

const likedPost = (post: CommunityPost) => (
  <MineDynamicWaterfallCard post={post} onOpen={openLikedPost} onLiked={dropIfUnliked} />
);
