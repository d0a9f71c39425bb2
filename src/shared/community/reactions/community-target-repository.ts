/*
 * Asks the service for the counts of one target and the viewer's marks on it, and fills every gap,
 * so that callers get a snapshot without optional fields. The snapshot controller calls it on
 * `refresh` and merges the answer with what it already knows.
 */
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { CommunityStatsApi } from '@/core/network/api/community/community-stats-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import type { CommunityTargetSnapshot } from './community-target-snapshot';

export class CommunityTargetRepositoryImpl {
  constructor(
    private readonly api: CommunityStatsApi,
    private readonly calls: ServiceCalls,
  ) {}

  /** What the service doesn't say is 0, or no. The view decides what becomes of a failure. */
  async fetchTargetSnapshot(target: CommunityTarget): Promise<CommunityTargetSnapshot> {
    const found = await this.calls.make({ name: '读取社区目标快照' }, () =>
      this.api.queryInteractionSnapshots({ targets: [target] }),
    );
    // The service takes a list, so the answer is one too. Without an entry for this target both
    // parts are undefined, and the result is four counts of 0 and two marks of false, which the
    // caller can't tell from a real answer of that kind.
    const { stats, viewerState } = found.find(({ targetId }) => targetId === target.targetId) ?? {};
    return {
      target,
      likeCount: stats?.likeCount ?? 0,
      favoriteCount: stats?.favoriteCount ?? 0,
      commentCount: stats?.commentCount ?? 0,
      replyCount: stats?.replyCount ?? 0,
      liked: viewerState?.liked ?? false,
      favorited: viewerState?.favorited ?? false,
    };
  }
}

export const communityTargetRepositoryProvider = provide(
  'communityTargetRepositoryProvider',
  (ref) => new CommunityTargetRepositoryImpl(ref.handle(communityApiProvider).stats, new ServiceCalls(ref)),
  { keep: 'app' },
);
