/*
 * Plays random likes, favorites, follows, comments, deletions and refreshes against a made-up
 * community, then compares what the providers show with what the community itself holds. One
 * seeded source of numbers feeds the talk, the choice of steps, the delays and the failures, so a
 * failing seed can be run again; adding or moving a single draw gives another run. Steps are
 * started without waiting for their answers and overlap on a fake clock. Both tests compare only
 * after that clock has run on for a while, so that what is under way can end.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Log } from '@/core/log/log';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { NetworkException } from '@/core/network/network-exception';
import { anna } from '@/shared/account/open-test-account';
import { communityCommentThreadControllerProvider } from '@/shared/community/comments/community-comment-thread-controller';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import type { MadeUpCommunity } from '@/shared/community/made-up-community';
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
  const random = () => {
    // The remainder is below 2 ** 31, so the quotient stays below 1 and `pick` stays inside its
    // list. Seed 7 first gives 1282168116, about 0.597, and a pick from three then takes index 1.
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31;
    return state / 2 ** 31;
  };
  // An empty list gives undefined, whatever the type says, so callers whose list may be empty
  // check what they get.
  return { random, pick: <T>(all: readonly T[]) => all[Math.floor(random() * all.length)] as T };
}
type Dice = ReturnType<typeof dice>;

/** More than one page of comments here and there, with a few answers. */
function talk({ random, pick }: Dice, community: MadeUpCommunity): void {
  for (let count = 0; count < 90; count++) {
    const target = CommunityTarget.post(pick(['1', '2', '3']));
    // Answers go to comments that stand at the top themselves, so a talk is one level deep. Where
    // a post has none yet, the id falls back to '0' and the comment stands at the top.
    const others = community.comments.filter(
      (one) => one.target.targetId === target.targetId && one.rootId === '0',
    );
    community.comment(target, 'cleo', random() < 0.3 ? (pick(others)?.id ?? '0') : '0');
  }
}

/** A phone that shows every post in all places that count, and a finger that does anything. */
function openPhone({ random, pick }: Dice, { container, community }: ReturnType<typeof openTestCommunity>) {
  const feed = container.handle(squarePostFeedControllerProvider('recommend'));
  const posts = community.posts.map(({ id, authorId }) => {
    const target = CommunityTarget.post(id);
    const counts = communityTargetSnapshotControllerProvider(target);
    const comments = communityCommentThreadControllerProvider(target);
    // The same author has two buttons with different starting values; both must come to the same
    // status, which `truth` expects twice.
    const buttons = [{ authorId }, { authorId, initialStatus: 'unfollowed' } as const].map(
      communityFollowActionControllerProvider,
    );
    for (const provider of [counts, comments, ...buttons]) container.listen(provider as never, () => {});
    const thread = container.handle(comments);
    return { id, authorId, target, counts, thread, buttons };
  });
  type Shown = (typeof posts)[number];

  const steps: ((post: Shown) => Promise<unknown>)[] = [
    ({ target }) => container.handle(communityTargetLikeActionControllerProvider(target)).toggle(),
    ({ target }) => container.handle(communityTargetFavoriteActionControllerProvider(target)).toggle(),
    ({ thread }) => thread.submitComment(`${random()}`),
    async ({ thread }) => {
      const comment = pick(thread.state.comments);
      if (!comment) return;
      thread.setReplyTarget(comment, 'Cleo', random() < 0.5);
      await thread.submitComment('yes');
    },
    async ({ thread }) => {
      const replies = [...thread.state.sections.values()].flatMap((section) => section.replies ?? []);
      const comment = pick([...thread.state.comments, ...replies]);
      if (comment) await thread.deleteComment(comment);
    },
    ({ buttons }) => container.handle(pick(buttons)).toggle(),
    () => feed.load(true),
  ];
  return {
    // Picks the step first, then the post, and does not wait. Rejections are expected where calls
    // fail on purpose; left unhandled they would fail the run.
    doAnything: () => void pick(steps)(pick(posts)).catch(() => {}),
    refresh: () => Promise.all([feed.load(true), ...posts.map(({ thread }) => thread.refresh())]),
    shown: () =>
      posts.map(({ counts, buttons }) => ({
        ...container.read(counts).data,
        follows: buttons.map((button) => container.read(button).data?.status !== 'unfollowed'),
      })),
  };
}

const truth = (community: MadeUpCommunity, viewer: string) =>
  community.posts.map(({ id, authorId }) => ({
    target: CommunityTarget.post(id),
    ...community.countsOf(id),
    liked: community.likes.get(id)?.has(viewer) ?? false,
    favorited: community.favorites.get(id)?.has(viewer) ?? false,
    follows: Array(2).fill(community.isFollowing(authorId, viewer)),
  }));

it.each([7, 9, 12])(
  'Counts agree everywhere after 500 random steps with failures between (%i)',
  async (seed) => {
    const chance = dice(seed);
    const test = openTestCommunity();
    const { community } = test;
    talk(chance, community);
    // A call that does not fail takes up to 699 ms of the fake clock. Calls without a name do not
    // fail here; in the test with two phones they can, and an action may then be done though its
    // answer is lost.
    community.onCall = (name) => {
      // What the service has done it also says.
      if (name && chance.random() < 0.15) throw new NetworkException('offline');
      return Math.floor(chance.random() * 700);
    };
    const phone = openPhone(chance, test);
    for (let step = 0; step < 500; step++) {
      phone.doAnything();
      await clock.pass(chance.random() * 500);
    }
    await clock.pass(60_000);
    expect(phone.shown()).toEqual(truth(community, 'anna'));
    // Guards against an empty success: each kind of call must have been made at least once.
    const kinds = ['posts', 'comments', 'replies', 'like', 'favorite', 'follow', 'publish', 'delete'];
    expect(community.calls).toEqual(expect.arrayContaining(kinds));
  },
);

it.each([12, 20, 39, 102])(
  'Two phones agree after 500 random steps, though answers got lost, once both have looked again (%i)',
  async (seed) => {
    const chance = dice(seed);
    const test = openTestCommunity();
    const { community } = test;
    talk(chance, community);
    community.onCall = () => {
      if (chance.random() < 0.08) throw new NetworkException('offline');
      return Math.floor(chance.random() * 700);
    };
    // Given the same community, so what one viewer does changes the counts that the other must
    // see, while likes and follows stay each viewer's own.
    const other = openTestCommunity({ community, user: { ...anna, id: 'ben' } });
    const phones = [openPhone(chance, test), openPhone(chance, other)];
    for (let step = 0; step < 500; step++) {
      chance.pick(phones).doAnything();
      await clock.pass(chance.random() * 500);
    }
    // From here no call fails, as the second look can mend what a lost answer left wrong only if
    // its own answers arrive.
    community.onCall = () => 100;
    await clock.pass(60_000);
    // Not awaited: the answers need 100 ms of the fake clock, which moves on in the next line.
    for (const phone of phones) void phone.refresh();
    await clock.pass(60_000);
    expect(phones.map((phone) => phone.shown())).toEqual([truth(community, 'anna'), truth(community, 'ben')]);
  },
);
