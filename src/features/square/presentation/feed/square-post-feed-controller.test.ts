/*
 * Runs the feed controller against a made-up community of 45 posts on a fake clock and checks
 * which posts stay, go or are asked for again. The tests set `onCall` to delay or fail the
 * service's answers and then let time pass, since answers arrive as the clock moves. `calls` shows
 * how often posts were asked for, and `rows` what the device has stored.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Log } from '@/core/log/log';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { NetworkException } from '@/core/network/network-exception';
import type { Container } from '@/core/state/container';
import { communityRelationBlockChangeBusProvider } from '@/shared/community/blocks/community-relation-block-changes';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import { openTestCommunity } from '@/shared/community/open-test-community';
import { communityRemovedPostProvider } from '@/shared/community/posts/community-removed-post';
import { communityTargetLikeActionControllerProvider } from '@/shared/community/reactions/community-target-like-action-controller';
import { squarePostFeedControllerProvider } from './square-post-feed-controller';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
  vi.spyOn(Log, 'w').mockImplementation(() => {});
});
afterEach(() => clock.restore());

function open(type: 'recommend' | 'following' = 'recommend') {
  const test = openTestCommunity({ postCount: 45 });
  const provider = squarePostFeedControllerProvider(type);
  // Listening is enough to start the first load: the tests just let time pass and find page one
  // there.
  test.container.listen(provider, () => {});
  const pages = () => test.community.calls.filter((call) => call === 'posts').length;
  return {
    ...test,
    feed: () => test.container.handle(provider),
    now: () => test.container.read(provider),
    pages,
  };
}

it('A page that comes after a refresh is dropped, also while the next one is on its way', async () => {
  const { community, feed, now } = open();
  const ids = () => now().items.map(({ postId }) => Number(postId));
  const upTo = (count: number) => Array.from({ length: count }, (_, at) => at + 1);
  await clock.pass(10);
  void feed().loadMore();
  await clock.pass(10);
  expect(ids()).toEqual(upTo(40));
  community.onCall = (name) => (name ? 500 : 0);
  // Asks for page three, 41 to 45, which takes 500 ms. The refresh overtakes it after 100 ms and
  // brings the list back to 20.
  void feed().loadMore();
  await clock.pass(100);
  community.onCall = () => 0;
  void feed().load(true);
  await clock.pass(10);
  expect(ids()).toEqual(upTo(20));
  community.onCall = (name) => (name ? 500 : 0);
  void feed().loadMore();
  // Now 560 ms have passed since the old page was asked for, so it has come and was dropped; the
  // new page two, asked for at 110, is due at 610. Had the old one been added, 41 to 45 would
  // stand after 20.
  await clock.pass(450);
  expect(ids()).toEqual(upTo(20));
  await clock.pass(2000);
  expect(ids()).toEqual(upTo(40));
  void feed().loadMore();
  await clock.pass(2000);
  expect(ids()).toEqual(upTo(45));
  expect(now()).toMatchObject({ hasMore: false, isLoadingMore: false });
});

it.each<[string, lost: string | null, act: (container: Container) => unknown]>([
  ['a block', null, (all) => all.handle(communityRelationBlockChangeBusProvider).publish(true, 'author0')],
  [
    'a like whose answer got lost',
    'like',
    (all) => all.handle(communityTargetLikeActionControllerProvider(CommunityTarget.post('1'))).toggle(),
  ],
  [
    'a follow whose answer got lost',
    'follow',
    (all) => all.handle(communityFollowActionControllerProvider({ authorId: 'author0' })).toggle(),
  ],
])('After %s the device keeps no posts, so that the next run asks the service', async (_, lost, act) => {
  const { container, community, rows } = open();
  await clock.pass(10);
  expect(rows.size).toBe(1);
  community.losesAnswerTo = lost;
  // The action starts first and time passes beside it; awaited alone, it could wait for a clock
  // that stands still. A lost answer may reject it, which must not end the test, hence
  // `allSettled`.
  await Promise.allSettled([act(container), clock.pass(10)]);
  expect(rows.size).toBe(0);
});

it('Whom the viewer blocks and what they delete goes at once, stays away, and ends no feed', async () => {
  const { container, feed, now } = open();
  await clock.pass(10);
  // The spaces around the id must not matter. Half of the 20 posts are by this author, so 10 are
  // left, and they go before any time has passed.
  container.handle(communityRelationBlockChangeBusProvider).publish(true, ' author0 ');
  expect(now().items.length).toBe(10);
  container.handle(communityRemovedPostProvider).publish('2');
  expect(now().items.length).toBe(9);
  void feed().load(true);
  await clock.pass(10);
  expect(now().items.every(({ authorId }) => authorId === 'author1')).toBe(true);
  // A page that lost posts to the block is short, but that must not count as the end of the feed.
  expect(now().hasMore).toBe(true);
});

it('A refresh that fails keeps what is shown; with nothing to show the feed says so', async () => {
  const { community, feed, now } = open();
  community.onCall = () => {
    throw new NetworkException('offline');
  };
  await clock.pass(10);
  expect(now().status).toBe('failed');
  community.onCall = () => 0;
  void feed().load(true);
  await clock.pass(10);
  community.onCall = () => {
    throw new NetworkException('offline');
  };
  void feed().load(true);
  await clock.pass(10);
  // The first failure had nothing to fall back on; this one leaves page one as it was.
  expect(now()).toMatchObject({ status: 'ready', page: 1 });
});

it('A guest follows nobody; a member’s feed is read again when they follow somebody', async () => {
  const { container, community, signIn, now, pages } = open('following');
  await clock.pass(10);
  expect(pages()).toBe(1);
  const follow = communityFollowActionControllerProvider({ authorId: 'author0' });
  container.listen(follow, () => {});
  void container.handle(follow).toggle();
  await clock.pass(10);
  expect(pages()).toBe(2);
  community.onCall = (name) => {
    // Only the posts fail; the unfollow itself succeeds and so still causes a third read, whose
    // failure leaves the 20 posts.
    if (name === 'posts') throw new NetworkException('offline');
    return 0;
  };
  void container.handle(follow).toggle();
  await clock.pass(10);
  expect([pages(), now().status, now().items.length]).toEqual([3, 'ready', 20]);
  signIn(null);
  await clock.pass(10);
  expect(now()).toMatchObject({ status: 'ready', items: [] });
  // Signing out empties the feed without asking the service again.
  expect(pages()).toBe(3);
});
