import { Log } from '@/core/log/log';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { communityRelationBlockChangeBusProvider } from '@/shared/community/blocks/community-relation-block-changes';
import {
  type CommunityUserStats,
  communityFollowRepositoryProvider,
} from '@/shared/community/follows/community-follow-repository';
import {
  communityFollowChangeSignalProvider,
  communityFollowCountPatchProvider,
} from '@/shared/community/follows/community-follow-signals';
import { seenProfilesProvider } from '../../data/seen-profiles';

/**
 * How many somebody follows and is followed by, and what they have given away; null while nobody knows. Whatever the
 * viewer follows anywhere changes it at once. What is shown stays when it can't be read again.
 */
export class MineFollowStatsController extends Controller<CommunityUserStats | null> {
  constructor(private readonly userId: string) {
    super();
  }

  protected override build(): CommunityUserStats | null {
    this.ref.listen(communityFollowChangeSignalProvider, () => this.followChanged());
    // Whoever blocks somebody no longer follows them.
    this.ref.listen(communityRelationBlockChangeBusProvider, (change) => {
      if (change?.userId === this.userId) void this.refresh();
    });
    return this.ref.previous ?? null;
  }

  protected override async start(): Promise<void> {
    if (!this.userId) return;
    const reading = this.refresh();
    const seen = await this.ref.container.read(seenProfilesProvider).of(this.userId);
    this.update((now) => now ?? seen.stats);
    await reading;
  }

  async refresh(): Promise<void> {
    const { container } = this.ref;
    if (!this.userId) return;
    try {
      const stats = await container.read(communityFollowRepositoryProvider).fetchUserStats(this.userId);
      this.state = stats;
      container.read(seenProfilesProvider).keep(this.userId, { stats });
    } catch (error) {
      // The repository has told the user.
      Log.w('用户统计刷新失败', error);
    }
  }

  private followChanged(): void {
    const change = this.ref.container.read(communityFollowCountPatchProvider);
    const { userId } = this;
    if (!change || !userId || (change.followeeId !== userId && change.followerId !== userId)) return;
    this.update((stats) => {
      if (!stats) return stats;
      return change.followeeId === userId
        ? { ...stats, followerCount: change.followerCount }
        : { ...stats, followingCount: change.followingCount };
    });
    void this.refresh();
  }
}

export const mineFollowStatsControllerProvider = provideControllerFamily(
  'mineFollowStatsControllerProvider',
  (userId: string) => new MineFollowStatsController(userId),
  { key: (userId) => userId.trim() },
);
