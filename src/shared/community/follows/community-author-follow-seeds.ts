/** What the signed-in viewer is to the authors that their lists have shown. */
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import type { Container } from '@/core/state/container';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import type { CommunityPost } from '../posts/community-post';

interface Seed {
  readonly status: CommunityFollowStatus;
  /** The viewer has changed it in this run: no list knows better. */
  readonly isViewersChange: boolean;
}

class CommunityAuthorFollowSeed extends Controller<Seed | null> {
  protected override build(): Seed | null {
    return null;
  }

  /** The viewer's own change. */
  change(status: CommunityFollowStatus): void {
    this.state = { status, isViewersChange: true };
  }

  learn(status: CommunityFollowStatus): void {
    if (this.state?.isViewersChange || this.state?.status === status) return;
    this.state = { status, isViewersChange: false };
  }
}

export const communityAuthorFollowSeedProvider = provideControllerFamily(
  'communityAuthorFollowSeedProvider',
  (_authorId: string) => new CommunityAuthorFollowSeed(),
  { keep: 'account', key: (authorId) => authorId.trim() },
);

/**
 * Asks the service what the viewer is to somebody, after something else than a follow may have changed it. Without a line it
 * does so as soon as there is one.
 */
export async function renewAuthorFollow(container: Container, authorId: string): Promise<void> {
  const seed = container.handle(communityAuthorFollowSeedProvider(authorId));
  const before = seed.state;
  try {
    const relation = await container
      .read(communityApiProvider)
      .follow.fetchRelation({ followeeId: authorId });
    // What the viewer has changed meanwhile is newer.
    const isOld = seed.state !== before && seed.state?.isViewersChange;
    if (relation && !isOld) seed.change(relation.status);
  } catch (error) {
    Log.w('读取关注关系失败', error);
    const stopWaiting = container.listen(networkReachabilityRecoveryProvider, () => {
      stopWaiting();
      void renewAuthorFollow(container, authorId);
    });
  }
}

/** Takes what the posts say of their authors. In a list of those whom the viewer follows, none is a stranger. */
export function seedAuthorFollows(
  container: Container,
  posts: readonly CommunityPost[],
  { areFollowed = false } = {},
): void {
  if (!container.read(currentUserIdProvider)?.trim()) return;
  container.batch(() => {
    for (const { authorId, authorFollowStatus: said } of posts) {
      const status = areFollowed && said === 'unfollowed' ? 'following' : said;
      if (authorId.trim()) container.handle(communityAuthorFollowSeedProvider(authorId)).learn(status);
    }
  });
}
