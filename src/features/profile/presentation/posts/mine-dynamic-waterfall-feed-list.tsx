/*
 * Shows one user's posts through ProfilePostList, with a text for the empty list that depends on
 * whether the viewer looks at their own profile.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { MineDynamicWaterfallCard } from './mine-dynamic-waterfall-card';
import { ProfilePostList } from './profile-post-list';
import { mineDynamicFeedControllerProvider } from './profile-posts';

/** What somebody has posted. */
export function MineDynamicWaterfallFeedList({ userId }: { readonly userId: string }) {
  // A missing userId is a guest's own profile and counts as own. For the viewer 'anna', 'anna'
  // gives true and '7' gives false.
  const isOwn = useWatch(currentUserIdProvider, (viewer) => !userId || viewer === userId);
  return (
    <ProfilePostList
      feed={mineDynamicFeedControllerProvider(userId)}
      card={userPost}
      emptyMessage={
        isOwn
          ? pick('快发布你的第一条动态吧～', 'Post your first update now.')
          : pick('该用户未发布动态', 'This user has not posted updates yet.')
      }
    />
  );
}

/**
 * Kept outside the component, because ProfilePostList wants the same function each time.
 */
const userPost = (post: CommunityPost) => <MineDynamicWaterfallCard post={post} />;
