import type { CommunityFavoriteOperationResultDto } from '@/core/network/api/community/community-favorite-api';
import type { CommunityLikeOperationResultDto } from '@/core/network/api/community/community-like-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { watchViewerId } from '../community-viewer';
import { communityTargetRepositoryProvider } from './community-target-repository';
import { type CommunityTargetSnapshot, emptySnapshot } from './community-target-snapshot';
import {
  type CommunityTargetSnapshotSeed,
  communityTargetSnapshotSeedProvider,
  nextMoment,
} from './community-target-snapshot-seeds';

/** A card that scrolls out of view and back asks the service no second time. */
const GRACE_MS = 15_000;

/**
 * The one place where a target's counts and the viewer's like and favourite stand: every screen that shows the target
 * watches it, and whatever changes them changes them here.
 */
export class CommunityTargetSnapshotController extends Controller<AsyncValue<CommunityTargetSnapshot>> {
  /** Outlives this controller, so that what is answered late still counts; null for a guest. */
  private seed: CommunityTargetSnapshotSeed | null = null;

  constructor(private readonly target: CommunityTarget) {
    super();
  }

  protected override build(): AsyncValue<CommunityTargetSnapshot> {
    if (!watchViewerId(this.ref)) return AsyncValue.data(emptySnapshot(this.target));
    const seed = communityTargetSnapshotSeedProvider(this.target);
    this.ref.listen(seed, (next) => {
      if (next) this.state = AsyncValue.data(next.snapshot);
    });
    this.seed = this.ref.handle(seed);
    const known = this.seed.state;
    return known ? AsyncValue.data(known.snapshot) : AsyncValue.loading();
  }

  protected override async start(): Promise<void> {
    if (this.state.status !== 'loading') return;
    const snapshot = await this.ask().catch(() => emptySnapshot(this.target));
    // Somebody may have told the counts meanwhile, or the viewer changed them.
    if (this.state.status === 'loading') this.state = AsyncValue.data(snapshot);
  }

  /** Renews the counts; what the viewer did stays as it is shown. */
  async refresh(): Promise<void> {
    if (!this.seed) return;
    const asked = nextMoment();
    try {
      const { liked: _, favorited: __, ...counts } = await this.ask();
      // The answer doesn't know of what has changed since.
      if ((this.seed.state?.moment ?? 0) > asked) await this.refresh();
      else this.applySnapshot(counts);
    } catch (error) {
      this.update(({ data }) => AsyncValue.error(error, data));
    }
  }

  /** The values that are given replace their own. */
  applySnapshot(change: Partial<CommunityTargetSnapshot>): void {
    const isAllKnown = this.known !== undefined;
    const next = { ...this.snapshot, ...change };
    if (this.seed) this.seed.set(next, nextMoment());
    else this.state = AsyncValue.data(next);
    // The change came first and stands in the way of the reading that was under way.
    if (!isAllKnown) void this.refresh();
  }

  applyOptimisticLikeToggle(): void {
    const { liked, likeCount } = this.snapshot;
    this.applySnapshot({ liked: !liked, likeCount: oneMoreOrLess(likeCount, !liked) });
  }

  applyOptimisticFavoriteToggle(): void {
    const { favorited, favoriteCount } = this.snapshot;
    this.applySnapshot({ favorited: !favorited, favoriteCount: oneMoreOrLess(favoriteCount, !favorited) });
  }

  applyLikeOperation({
    status,
    likeCount,
  }: Pick<CommunityLikeOperationResultDto, 'status' | 'likeCount'>): void {
    this.applySnapshot({ liked: status === 'liked', likeCount });
  }

  applyFavoriteOperation({
    status,
    favoriteCount,
  }: Pick<CommunityFavoriteOperationResultDto, 'status' | 'favoriteCount'>): void {
    this.applySnapshot({ favorited: status === 'favorited', favoriteCount });
  }

  applyCommentCounts(commentCount: number, replyCount: number): void {
    this.applySnapshot({ commentCount, replyCount });
  }

  private get known(): CommunityTargetSnapshot | undefined {
    return this.seed?.state?.snapshot ?? this.state.data;
  }

  private get snapshot(): CommunityTargetSnapshot {
    return this.known ?? emptySnapshot(this.target);
  }

  private ask(): Promise<CommunityTargetSnapshot> {
    return this.ref.container.read(communityTargetRepositoryProvider).fetchTargetSnapshot(this.target);
  }
}

/** A count that was never told stays at 0. */
const oneMoreOrLess = (count: number, isMore: boolean) => (isMore ? count + 1 : Math.max(0, count - 1));

export const communityTargetSnapshotControllerProvider = provideControllerFamily(
  'communityTargetSnapshotControllerProvider',
  (target: CommunityTarget) => new CommunityTargetSnapshotController(target),
  { grace: GRACE_MS, key: ({ type, targetId }) => `${type}/${targetId}` },
);
