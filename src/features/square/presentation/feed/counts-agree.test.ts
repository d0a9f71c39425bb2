import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Log } from '@/core/log/log';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { NetworkException } from '@/core/network/network-exception';
import { communityCommentThreadControllerProvider } from '@/shared/community/comments/community-comment-thread-controller';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import { openTestCommunity } from '@/shared/community/open-test-community';
import { communityTargetFavoriteActionControllerProvider } from '@/shared/community/reactions/community-target-favorite-action-controller';
import { communityTargetLikeActionControllerProvider } from '@/shared/community/reactions/community-target-like-action-controller';
import { communityTargetSnapshotControllerProvider } from '@/shared/community/reactions/community-target-snapshot-controller';
import { squarePostFeedControllerProvider } from './square-post-feed-controller';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
  for (const level of ['w', 'e', 'd'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => clock.restore());

/** Numbers from 0 to 1 that look random and are the same each time. */
function dice(seed: number) {
  let state = seed;
  return () => {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31;
    return state / 2 ** 31;
  };
}

it.each([1, 14, 45, 113])(
  'Counts agree everywhere after 500 random steps with failures between (%i)',
  async (seed) => {
    const random = dice(seed);
    const pick = <T>(all: readonly T[]) => all[Math.floor(random() * all.length)] as T;
    const { container, community } = openTestCommunity();
    const { posts } = community;
    // More than one page of comments here and there, with a few answers.
    for (let count = 0; count < 90; count++) {
      const target = CommunityTarget.post(pick(['1', '2', '3']));
      const others = community.comments.filter(
        (one) => one.target.targetId === target.targetId && one.rootId === '0',
      );
      community.comment(target, 'ben', random() < 0.3 ? (pick(others)?.id ?? '0') : '0');
    }
    community.onCall = (name) => {
      // What the service has done it also says: an answer that got lost is another matter.
      if (name && random() < 0.15) throw new NetworkException('offline');
      return Math.floor(random() * 700);
    };
    const feed = container.handle(squarePostFeedControllerProvider('recommend'));
    const targets = posts.map(({ id }) => CommunityTarget.post(id));
    const seen = targets.map(communityTargetSnapshotControllerProvider);
    const threads = targets.map(communityCommentThreadControllerProvider);
    for (const provider of [...seen, ...threads]) container.listen(provider as never, () => {});
    const buttons = posts.map(({ authorId }) => [
      communityFollowActionControllerProvider({ authorId }),
      communityFollowActionControllerProvider({ authorId, initialStatus: 'unfollowed' }),
    ]);
    for (const provider of buttons.flat()) container.listen(provider, () => {});

    const steps: ((at: number) => Promise<unknown>)[] = [
      (at) => {
        const like = communityTargetLikeActionControllerProvider(CommunityTarget.post(String(at + 1)));
        return container.handle(like).toggle();
      },
      (at) => {
        const keep = communityTargetFavoriteActionControllerProvider(CommunityTarget.post(String(at + 1)));
        return container.handle(keep).toggle();
      },
      (at) => container.handle(threads[at] as (typeof threads)[0]).submitComment(`${random()}`),
      async (at) => {
        const thread = container.handle(threads[at] as (typeof threads)[0]);
        const comment = pick(thread.state.comments);
        if (!comment) return;
        thread.setReplyTarget(comment, 'Ben', random() < 0.5);
        await thread.submitComment('yes');
      },
      async (at) => {
        const thread = container.handle(threads[at] as (typeof threads)[0]);
        const replies = [...thread.state.sections.values()].flatMap((section) => section.replies ?? []);
        const comment = pick([...thread.state.comments, ...replies]);
        if (comment) await thread.deleteComment(comment);
      },
      (at) => container.handle(pick(buttons[at] ?? []) as (typeof buttons)[0][0]).toggle(),
      () => feed.refresh(),
    ];
    for (let step = 0; step < 500; step++) {
      pick(steps)(Math.floor(random() * posts.length)).catch(() => {});
      await clock.pass(random() * 500);
    }

    await clock.pass(60_000);
    for (const [at, { id, authorId }] of posts.entries()) {
      const { liked, favorited, ...counts } = container.read(seen[at] as (typeof seen)[0]).data ?? {};
      expect(counts).toEqual({ target: targets[at], ...community.countsOf(id) });
      expect([liked, favorited]).toEqual(
        [community.likes, community.favorites].map((all) => all.get(id)?.has('anna') ?? false),
      );
      const truth = community.follows.has(authorId) ? 'following' : 'unfollowed';
      expect(buttons[at]?.map((button) => container.read(button).data?.status)).toEqual([truth, truth]);
    }
    const kinds = ['posts', 'comments', 'replies', 'like', 'favorite', 'follow', 'publish', 'delete'];
    expect(community.calls).toEqual(expect.arrayContaining(kinds));
  },
);
