/**
 * What is known of targets without asking for each: the posts of a list tell their counts and what the viewer did to
 * them. It is kept for as long as the same viewer is signed in; of guests nothing is known.
 */
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { Container } from '@/core/state/container';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import type { CommunityPost } from '../posts/community-post';
import { type KnownSnapshot, nothingKnown, withWord } from './known-snapshot';

export class CommunityTargetSnapshotSeed extends Controller<KnownSnapshot | null> {
  protected override build(): KnownSnapshot | null {
    return null;
  }

  set(known: KnownSnapshot): void {
    this.state = known;
  }
}

export const communityTargetSnapshotSeedProvider = provideControllerFamily(
  'communityTargetSnapshotSeedProvider',
  (_: CommunityTarget) => new CommunityTargetSnapshotSeed(),
  { keep: 'account', key: ({ type, targetId }) => `${type}/${targetId}` },
);

/** Takes what posts say that were asked for at `moment`. */
export function seedPostSnapshots(
  container: Container,
  posts: readonly CommunityPost[],
  moment: number,
): void {
  if (!container.read(currentUserIdProvider)?.trim()) return;
  container.batch(() => {
    for (const post of posts) {
      const target = CommunityTarget.post(post.postId);
      const known = container.peek(communityTargetSnapshotSeedProvider(target));
      // Without a word on the viewer's own state the target has to be asked for.
      if (!known && post.liked === null && post.favorited === null) continue;
      const next = withWord(known ?? nothingKnown(target), post, moment);
      container.handle(communityTargetSnapshotSeedProvider(target)).set(next);
    }
  });
}
