/** What the signed-in viewer is to the authors that their lists have shown. */
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import type { Container } from '@/core/state/container';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { nextMoment } from '../moments';
import type { CommunityPost } from '../posts/community-post';

interface Seed {
  readonly status: CommunityFollowStatus;
  /** The viewer has changed it in this run: no list knows better. */
  readonly isViewersChange: boolean;
}

class CommunityAuthorFollowSeed extends Controller<Seed | null> {
  /** The moment of the last change or doubt. */
  since = 0;
  /** `state` may be wrong: what the service is asked from then on counts, whoever asks. */
  private isInDoubt = false;

  constructor(private readonly authorId: string) {
    super();
  }

  protected override build(): Seed | null {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.isInDoubt) void this.renew();
    });
    return null;
  }

  /** The viewer's own change. */
  change(status: CommunityFollowStatus): void {
    this.since = nextMoment();
    this.isInDoubt = false;
    this.state = { status, isViewersChange: true };
  }

  /** What the service says that was asked at `moment`. */
  learn(status: CommunityFollowStatus, moment: number): void {
    if (this.isInDoubt && moment >= this.since) return this.change(status);
    if (this.state?.isViewersChange || this.state?.status === status) return;
    this.state = { status, isViewersChange: false };
  }

  /** Asks the service, after something else than an answered follow may have changed it. */
  async renew(): Promise<void> {
    const asked = nextMoment();
    this.since = asked;
    this.isInDoubt = true;
    try {
      const { follow } = this.ref.container.read(communityApiProvider);
      const relation = await follow.fetchRelation({ followeeId: this.authorId });
      if (relation) this.learn(relation.status, asked);
    } catch (error) {
      // The next list will tell, or the network's return.
      Log.w('读取关注关系失败', error);
    }
  }
}

export const communityAuthorFollowSeedProvider = provideControllerFamily(
  'communityAuthorFollowSeedProvider',
  (authorId: string) => new CommunityAuthorFollowSeed(authorId),
  { keep: 'account', key: (authorId) => authorId.trim() },
);

/**
 * Takes what posts that were asked for at `moment` say of their authors. In a list of those whom the viewer follows, none is
 * a stranger.
 */
export function seedAuthorFollows(
  container: Container,
  posts: readonly CommunityPost[],
  moment: number,
  { areFollowed = false } = {},
): void {
  if (!container.read(currentUserIdProvider)?.trim()) return;
  container.batch(() => {
    for (const { authorId, authorFollowStatus: said } of posts) {
      const status = areFollowed && said === 'unfollowed' ? 'following' : said;
      if (authorId.trim())
        container.handle(communityAuthorFollowSeedProvider(authorId)).learn(status, moment);
    }
  });
}
