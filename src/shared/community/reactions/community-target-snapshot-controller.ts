import type { CommunityFavoriteOperationResultDto } from '@/core/network/api/community/community-favorite-api';
import type { CommunityLikeOperationResultDto } from '@/core/network/api/community/community-like-api';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { NetworkException } from '@/core/network/network-exception';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { watchViewerId } from '../community-viewer';
import { nextMoment } from '../moments';
import { communityTargetRepositoryProvider } from './community-target-repository';
import type { CommunityTargetSnapshot } from './community-target-snapshot';
import {
  type CommunityTargetSnapshotSeed,
  communityTargetSnapshotSeedProvider,
} from './community-target-snapshot-seeds';
import {
  isWhole,
  type KnownSnapshot,
  nothingKnown,
  type SnapshotChange,
  withChange,
  withWord,
} from './known-snapshot';

/** A card that scrolls out of view and back asks the service no second time. */
const GRACE_MS = 15_000;

/**
 * The one place where a target's counts and the viewer's like and favourite stand: every screen that shows the target
 * watches it, and whatever changes them changes them here.
 */
export class CommunityTargetSnapshotController extends Controller<AsyncValue<CommunityTargetSnapshot>> {
  /** Outlives this controller, so that what is answered late still counts; null for a guest. */
  private seed: CommunityTargetSnapshotSeed | null = null;
  /** What has been read while nothing was seeded: to be read anew for whoever looks later. */
  private own: KnownSnapshot;

  constructor(private readonly target: CommunityTarget) {
    super();
    this.own = nothingKnown(target);
  }

  protected override build(): AsyncValue<CommunityTargetSnapshot> {
    if (!watchViewerId(this.ref)) return AsyncValue.data(this.own.snapshot);
    const seed = communityTargetSnapshotSeedProvider(this.target);
    this.ref.listen(seed, (next) => {
      if (next) this.state = AsyncValue.data(next.snapshot);
    });
    this.seed = this.ref.handle(seed);
    const known = this.seed.state;
    return known ? AsyncValue.data(known.snapshot) : AsyncValue.loading();
  }

  protected override async start(): Promise<void> {
    if (isWhole(this.known)) return;
    await this.refresh();
    // Where the service can't be asked, nothing is counted.
    this.update((now) => (now.status === 'loading' ? AsyncValue.data(this.own.snapshot) : now));
  }

  /** Renews the counts; what the viewer is known to have done stays as it is shown, and all of it when that fails. */
  async refresh(): Promise<void> {
    if (!this.seed) return;
    const asked = nextMoment();
    const answer = await this.ref.container
      .read(communityTargetRepositoryProvider)
      .fetchTargetSnapshot(this.target)
      .catch(() => null);
    if (!answer) return;
    const next = withWord(this.known, answer, asked);
    if (this.seed?.state) this.seed.set(next);
    else this.keepHere(next);
  }

  /** Puts back what a change that failed has changed. Where only its answer got lost, the service knows what holds. */
  rollBack(change: SnapshotChange, error: unknown): void {
    const isSure = !(error instanceof NetworkException);
    this.change(change, { isSure });
    if (!isSure) void this.refresh();
  }

  applyOptimisticLikeToggle(): void {
    const { liked, likeCount } = this.known.snapshot;
    this.change({ liked: !liked, likeCount: oneMoreOrLess(likeCount, !liked) });
  }

  applyOptimisticFavoriteToggle(): void {
    const { favorited, favoriteCount } = this.known.snapshot;
    this.change({ favorited: !favorited, favoriteCount: oneMoreOrLess(favoriteCount, !favorited) });
  }

  applyLikeOperation({
    status,
    likeCount,
  }: Pick<CommunityLikeOperationResultDto, 'status' | 'likeCount'>): void {
    this.change({ liked: status === 'liked', likeCount });
  }

  applyFavoriteOperation({
    status,
    favoriteCount,
  }: Pick<CommunityFavoriteOperationResultDto, 'status' | 'favoriteCount'>): void {
    this.change({ favorited: status === 'favorited', favoriteCount });
  }

  applyCommentCounts(commentCount: number, replyCount: number): void {
    this.change({ commentCount, replyCount });
  }

  /** There are at least so many comments. Who has counted them all knows better, even if they were asked before. */
  raiseCommentCounts(commentCount: number, replyCount: number): void {
    this.change({ commentCount, replyCount }, { moment: this.known.since.comments });
  }

  private get known(): KnownSnapshot {
    return this.seed?.state ?? this.own;
  }

  private change(change: SnapshotChange, how?: Parameters<typeof withChange>[2]): void {
    const next = withChange(this.known, change, how);
    if (this.seed) this.seed.set(next);
    else this.keepHere(next);
  }

  private keepHere(known: KnownSnapshot): void {
    this.own = known;
    this.state = AsyncValue.data(known.snapshot);
  }
}

/** A count that was never told stays at 0. */
const oneMoreOrLess = (count: number, isMore: boolean) => (isMore ? count + 1 : Math.max(0, count - 1));

export const communityTargetSnapshotControllerProvider = provideControllerFamily(
  'communityTargetSnapshotControllerProvider',
  (target: CommunityTarget) => new CommunityTargetSnapshotController(target),
  { grace: GRACE_MS, key: ({ type, targetId }) => `${type}/${targetId}` },
);
