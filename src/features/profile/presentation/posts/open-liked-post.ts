/*
 * Takes posts out of the viewer's list of liked ones when they no longer belong there.
 * dropIfUnliked runs after a like was changed on a card; openLikedPost asks the service for the
 * post first, then opens or removes it. Both find the feed through the screen's container and the
 * current user's id.
 */
import { withTimeOut } from '@/core/async/time-out';
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { removeCommunityLikedPostLocally } from '@/shared/community/posts/community-liked-posts-local-controller';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostRepositoryProvider,
  isPostGone,
} from '@/shared/community/posts/community-post-repository';
import { communityTargetSnapshotControllerProvider } from '@/shared/community/reactions/community-target-snapshot-controller';
import { PATIENCE_MS } from '@/shared/navigation/open-destination';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { openProfilePost } from './mine-dynamic-waterfall-card';
import { mineLikesFeedControllerProvider } from './profile-posts';

const feedOf = ({ container }: ScreenContext) =>
  container.handle(mineLikesFeedControllerProvider(container.read(currentUserIdProvider) ?? ''));

/** After a like was changed in the list. */
export function dropIfUnliked(screen: ScreenContext, { postId }: CommunityPost): void {
  const { data } = screen.container.read(
    communityTargetSnapshotControllerProvider(CommunityTarget.post(postId)),
  );
  // The snapshot decides, not the post that the card passed in. Without any data the post counts
  // as unliked and goes too.
  if (!data?.liked) feedOf(screen).removePostLocally(postId);
}

/**
 * Posts whose check is under way. A second tap on one of them is ignored until `finally` releases
 * it, however the check ends; other posts can be tapped meanwhile.
 */
const opening = new Set<string>();

/** Only what the service calls gone is gone. A bad line takes nothing away, and the way to the post says what is wrong. */
export async function openLikedPost(screen: ScreenContext, post: CommunityPost): Promise<void> {
  const { postId } = post;
  if (opening.has(postId)) return;
  opening.add(postId);
  try {
    const { container } = screen;
    const reading = container
      .read(communityPostRepositoryProvider)
      .fetchPostDetail(postId, { reportErrors: false });
    // A post that arrives gives false, an error is judged by isPostGone. Offline or after
    // PATIENCE_MS without an answer the result is false too, and the post opens.
    const isGone = await withTimeOut(reading, PATIENCE_MS).then(() => false, isPostGone);
    if (!screen.isShown) return;
    // Checks of several posts can overlap. The first to open covers the list, and isOnTop keeps
    // the later ones from pushing another page.
    if (!isGone) return void (screen.isOnTop && openProfilePost(screen, post));
    feedOf(screen).removePostLocally(postId);
    void removeCommunityLikedPostLocally(container, postId);
    MvToast.show(screen, pick('该动态已不可见', 'This post is no longer available'), { type: 'error' });
  } finally {
    opening.delete(postId);
  }
}
