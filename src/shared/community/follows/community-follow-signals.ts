/** How the rest of the app hears that the viewer has followed somebody, or stopped. */
import type { CommunityFollowOperationResultDto } from '@/core/network/api/community/community-follow-dto';
import type { Container } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { communityPostFeedFreshnessOperationProvider } from '../posts/community-post-repository';
import { communityAuthorFollowSeedProvider } from './community-author-follow-seeds';

const kept = { keep: 'app' } as const;

class CommunityFollowChangeSignal extends Controller<number> {
  protected override build(): number {
    return 0;
  }

  bump(): void {
    this.update((count) => count + 1);
  }
}

/** Grows with each change. */
export const communityFollowChangeSignalProvider = provideController(
  'communityFollowChangeSignalProvider',
  () => new CommunityFollowChangeSignal(),
  kept,
);

/** `followerCount` is the followee's and `followingCount` the follower's. */
export type CommunityFollowCountPatch = CommunityFollowOperationResultDto;

class CommunityFollowCountPatches extends Controller<CommunityFollowCountPatch | null> {
  protected override build(): CommunityFollowCountPatch | null {
    return null;
  }

  publish(patch: CommunityFollowCountPatch): void {
    this.state = patch;
  }
}

/** The last change, with the counts that profiles show. */
export const communityFollowCountPatchProvider = provideController(
  'communityFollowCountPatchProvider',
  () => new CommunityFollowCountPatches(),
  kept,
);

/** Tells everybody what the service has answered to the viewer: for whoever follows by another way than the follow toggle. */
export function publishFollowChange(container: Container, result: CommunityFollowOperationResultDto): void {
  // First: the feed of those who are followed is read again with the signal.
  void container.read(communityPostFeedFreshnessOperationProvider)(result.followerId);
  container.batch(() => {
    container.handle(communityAuthorFollowSeedProvider(result.followeeId)).change(result.status);
    container.handle(communityFollowCountPatchProvider).publish(result);
    container.handle(communityFollowChangeSignalProvider).bump();
  });
}
