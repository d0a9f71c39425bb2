import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { communityFavoriteRepositoryProvider } from './community-favorite-repository';
import { communityTargetSnapshotControllerProvider } from './community-target-snapshot-controller';

/** Keeps a target among the favourites or lets it go, as `CommunityTargetLikeActionController` likes it. */
export class CommunityTargetFavoriteActionController extends Controller<boolean> {
  constructor(private readonly target: CommunityTarget) {
    super();
  }

  protected override build(): boolean {
    return false;
  }

  /** Fails when the service refuses, of which the user has been told. `onlyOn` lets go of nothing. */
  async toggle({ onlyOn = false } = {}): Promise<void> {
    if (this.state) return;
    const { container } = this.ref;
    const snapshot = container.handle(communityTargetSnapshotControllerProvider(this.target));
    const before = snapshot.state.data;
    const favorited = before?.favorited ?? false;
    if (onlyOn && favorited) return;
    this.state = true;
    // Whoever comes back to the target meanwhile finds it under way.
    const letGo = this.ref.container.listen(
      communityTargetFavoriteActionControllerProvider(this.target),
      () => {},
    );
    snapshot.applyOptimisticFavoriteToggle();
    try {
      const result = await container
        .read(communityFavoriteRepositoryProvider)
        .operateFavorite(this.target, favorited ? 'unfavorited' : 'favorited');
      snapshot.applyFavoriteOperation(result);
    } catch (error) {
      snapshot.rollBack({ favorited, ...(before && { favoriteCount: before.favoriteCount }) }, error);
      // How many there are was never known.
      if (!before) void snapshot.refresh();
      throw error;
    } finally {
      this.state = false;
      letGo();
    }
  }
}

export const communityTargetFavoriteActionControllerProvider = provideControllerFamily(
  'communityTargetFavoriteActionControllerProvider',
  (target: CommunityTarget) => new CommunityTargetFavoriteActionController(target),
  { key: ({ type, targetId }) => `${type}/${targetId}` },
);
