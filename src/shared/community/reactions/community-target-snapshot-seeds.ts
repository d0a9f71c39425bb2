/**
 * What is known of targets without asking for each: the posts of a list tell their counts and what the viewer did to
 * them. It is kept for as long as the same viewer is signed in; of guests nothing is known.
 *
 * Words about one target arrive out of order: a list that was asked for before a like comes after it. Each carries the
 * moment that it speaks of, and the later one counts.
 */
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { Container } from '@/core/state/container';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '../../providers/current-user-id';
import type { CommunityPost } from '../posts/community-post';
import type { CommunityTargetSnapshot } from './community-target-snapshot';

let latest = 0;
/** Take one before asking the service, and with each change that the viewer makes. */
export const nextMoment = () => ++latest;
/** For what the device has kept: anything that is known already is newer. */
export const LONG_AGO = 0;

interface Seed {
  readonly snapshot: CommunityTargetSnapshot;
  readonly moment: number;
}

export class CommunityTargetSnapshotSeed extends Controller<Seed | null> {
  protected override build(): Seed | null {
    return null;
  }

  set(snapshot: CommunityTargetSnapshot, moment: number): void {
    this.state = { snapshot, moment };
  }
}

export const communityTargetSnapshotSeedProvider = provideControllerFamily(
  'communityTargetSnapshotSeedProvider',
  (_: CommunityTarget) => new CommunityTargetSnapshotSeed(),
  { keep: 'account', key: ({ type, targetId }) => `${type}/${targetId}` },
);

/** Takes the counts of posts that were asked for at `moment`. What the viewer is known to like or keep stays so. */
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
      if (known && known.moment >= moment) continue;
      // Without a word on the viewer's own state the target has to be asked for.
      if (!known && post.liked === null && post.favorited === null) continue;
      const { likeCount, favoriteCount, commentCount, replyCount } = post;
      const { liked, favorited } = known?.snapshot ?? post;
      container.handle(communityTargetSnapshotSeedProvider(target)).set(
        {
          target,
          likeCount,
          favoriteCount,
          commentCount,
          replyCount,
          liked: liked ?? false,
          favorited: favorited ?? false,
        },
        moment,
      );
    }
  });
}
