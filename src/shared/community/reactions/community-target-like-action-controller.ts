import { Deadline } from '@/core/async/deadline';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { communityPostFeedFreshnessOperationProvider } from '../posts/community-post-repository';
import { communityLikeRepositoryProvider } from './community-like-repository';
import { communityTargetSnapshotControllerProvider } from './community-target-snapshot-controller';

const LEAST_BETWEEN_MS = 1000;

/**
 * Likes a target or takes the like back. Its state is whether that is under way. Everybody sees the change at once, and
 * the old state again when the service refuses.
 */
export class CommunityTargetLikeActionController extends Controller<boolean> {
  private pause = Deadline.at(0);

  constructor(private readonly target: CommunityTarget) {
    super();
  }

  protected override build(): boolean {
    return false;
  }

  /**
   * Fails when the service refuses, of which the user has been told. `onlyOn` takes no like back: for a guest who signed
   * in to like, and may have done so before.
   */
  async toggle({ onlyOn = false } = {}): Promise<void> {
    if (this.state || !this.pause.isOver) return;
    this.pause = Deadline.in(LEAST_BETWEEN_MS);
    this.state = true;
    // Whoever comes back to the target meanwhile finds it under way.
    const letGo = this.ref.container.listen(
      communityTargetLikeActionControllerProvider(this.target),
      () => {},
    );
    try {
      await this.change(onlyOn);
    } finally {
      this.state = false;
      letGo();
    }
  }

  private async change(onlyOn: boolean): Promise<void> {
    const { target, ref } = this;
    const { container } = ref;
    const provider = communityTargetSnapshotControllerProvider(target);
    const before = await container.future(provider);
    if (!ref.isCurrent || (onlyOn && before.liked)) return;
    const snapshot = container.handle(provider);
    const userId = container.read(currentUserIdProvider);
    snapshot.applyOptimisticLikeToggle();
    try {
      const result = await container
        .read(communityLikeRepositoryProvider)
        .operateLike(target, before.liked ? 'unliked' : 'liked')
        // After a failure, too: it may have been the answer alone that got lost.
        .finally(async () => {
          if (target.type === 'post' && userId?.trim())
            await container.read(communityPostFeedFreshnessOperationProvider)(userId);
        });
      snapshot.applyLikeOperation(result);
    } catch (error) {
      // A favourite may have been made meanwhile, and stays.
      snapshot.rollBack({ liked: before.liked, likeCount: before.likeCount }, error);
      throw error;
    }
  }
}

export const communityTargetLikeActionControllerProvider = provideControllerFamily(
  'communityTargetLikeActionControllerProvider',
  (target: CommunityTarget) => new CommunityTargetLikeActionController(target),
  { key: ({ type, targetId }) => `${type}/${targetId}` },
);
