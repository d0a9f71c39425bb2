/*
 * Checks that the buttons of one author agree with each other and with the service when answers
 * come late, get lost or belong to an earlier viewer. The real controllers and seeds run against a
 * test community, whose `follows` is what the service holds and whose `onCall` delays or fails a
 * call. Time passes only through the test clock, so each step is started first and then given its
 * milliseconds. The relation is often made unreadable on purpose, to keep a seed in doubt until
 * the test settles it.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { anna } from '../../account/open-test-account';
import { communityRelationBlockChangeBusProvider } from '../blocks/community-relation-block-changes';
import { nextMoment } from '../moments';
import { openTestCommunity } from '../open-test-community';
import { seedAuthorFollows } from './community-author-follow-seeds';
import {
  communityFollowActionControllerProvider,
  type FollowKey,
} from './community-follow-action-controller';
import { communityFollowCountPatchProvider } from './community-follow-signals';

const clock = testClock();

it('Every button of an author knows when the viewer follows, also one that a page draws later', async () => {
  const { container, community } = openTestCommunity();
  const button = (key: Omit<FollowKey, 'authorId'> = {}) => {
    const provider = communityFollowActionControllerProvider({ authorId: 'author0', ...key });
    container.listen(provider, () => {});
    return () => container.read(provider).data?.status;
  };
  // The keys come to `author0//true`, `author0/unfollowed/true` and `author0//false`, so these are
  // three controllers that share nothing but the author's seed.
  const buttons = [{}, { initialStatus: 'unfollowed' }, { useSeededStatus: false }] as const;
  const shown = buttons.map(button);
  // A set with one member means that all the buttons agree.
  const statuses = () => new Set(shown.map((status) => status()));
  await clock.pass(10);
  expect(statuses()).toEqual(new Set(['unfollowed']));

  // Same key as the first button, so it is that controller which toggles; the other two can hear
  // of it only through the seed.
  void container.handle(communityFollowActionControllerProvider({ authorId: 'author0' })).toggle();
  await clock.pass(10);
  expect(statuses()).toEqual(new Set(['following']));
  expect(container.read(communityFollowCountPatchProvider)).toMatchObject({ followeeId: 'author0' });
  // The list that this page was opened from was read before.
  expect(button({ initialStatus: 'unfollowed', useSeededStatus: false })()).toBe('following');
  // The two buttons without an `initialStatus` each asked once. The one that had it, and the one
  // drawn later, asked nothing.
  expect(community.calls).toEqual(['relation', 'relation', 'follow']);

  // Whom one blocks one no longer follows, as the service decides.
  community.follows.clear();
  container.handle(communityRelationBlockChangeBusProvider).publish(true, 'author0');
  await clock.pass(10);
  expect(statuses()).toEqual(new Set(['unfollowed']));
});

it('What the viewer does while a lost answer is looked up holds', async () => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
  const { container, community } = openTestCommunity();
  const provider = communityFollowActionControllerProvider({
    authorId: 'author0',
    initialStatus: 'unfollowed',
  });
  container.listen(provider, () => {});
  const button = container.handle(provider);
  community.losesAnswerTo = 'follow';
  // The relation is read at once, and told late.
  community.onCall = (name) => (name ? 0 : 500);
  // The service has carried out the follow, but the button gets a `NetworkException` and has the
  // seed look the relation up. That answer, "following", is now 500 ms away.
  await Promise.all([expect(button.toggle()).rejects.toThrow(), clock.pass(10)]);
  community.onCall = () => 0;
  // The button still shows "unfollowed", so the first toggle follows and the second takes it back,
  // both before the late answer is in.
  for (const status of ['following', 'unfollowed']) {
    await Promise.all([button.toggle(), clock.pass(10)]);
    expect(container.read(provider).data?.status).toBe(status);
  }
  // The late "following" arrives here. The viewer's later changes have ended the doubt, so `learn`
  // drops it.
  await clock.pass(1000);
  expect(container.read(provider).data?.status).toBe('unfollowed');
});

it('What became of a follow that the line was lost over is known once there is one again', async () => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
  const { container, community } = openTestCommunity();
  const provider = communityFollowActionControllerProvider({ authorId: 'author0' });
  container.listen(provider, () => {});
  await clock.pass(10);
  const button = container.handle(provider);
  await Promise.all([button.toggle(), clock.pass(10)]);
  community.losesAnswerTo = 'follow';
  community.onCall = (name) => {
    if (name === 'relation') throw new NetworkException('offline');
    return 0;
  };
  // This toggle unfollows, since the one before followed. The lookup after it fails too, so the
  // button keeps "following" and the seed stays in doubt.
  await Promise.all([expect(button.toggle()).rejects.toThrow(), clock.pass(10)]);
  expect(container.read(provider).data?.status).toBe('following');
  community.onCall = () => 0;
  // The seed asks again on recovery only while it is in doubt. The answer bears the very moment at
  // which the doubt began, which `learn` accepts, so it overrules the viewer's own "following".
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await clock.pass(10);
  expect(container.read(provider).data?.status).toBe('unfollowed');
});

it('Lists tell what became of a follow whose answer got lost, unless they were asked for before', async () => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
  const { container, community } = openTestCommunity();
  const provider = communityFollowActionControllerProvider({ authorId: 'author0' });
  container.listen(provider, () => {});
  await clock.pass(10);
  const button = container.handle(provider);
  await Promise.all([button.toggle(), clock.pass(10)]);
  const listed = async () => {
    // Taken before the request, as a page can't know of anything that happens after it was asked
    // for.
    const moment = nextMoment();
    const posts = await community.api().post.pagePublicPosts({ pageNo: 1 });
    // Handing the posts over is left to the caller, so that a page can be read before the lost
    // answer and arrive after it.
    return () => seedAuthorFollows(container, posts, moment);
  };
  const [before] = await Promise.all([listed(), clock.pass(10)]);
  community.losesAnswerTo = 'follow';
  community.onCall = (name) => {
    if (name === 'relation') throw new NetworkException('offline');
    return 0;
  };
  await Promise.all([expect(button.toggle()).rejects.toThrow(), clock.pass(10)]);
  const [after] = await Promise.all([listed(), clock.pass(10)]);
  // Older than the doubt, so it is ignored. Were it taken in, the doubt would end and the newer
  // page would be dropped, which the last check would show.
  before();
  expect(container.read(provider).data?.status).toBe('following');
  after();
  expect(container.read(provider).data?.status).toBe('unfollowed');
});

it('Two buttons that are tapped at once show what the service heard last, whichever it answers last', async () => {
  const { container, community } = openTestCommunity();
  const providers = [{}, { initialStatus: 'unfollowed' } as const].map((key) =>
    communityFollowActionControllerProvider({ authorId: 'author0', ...key }),
  );
  for (const provider of providers) container.listen(provider, () => {});
  await clock.pass(10);
  const [one, other] = providers.map((provider) => container.handle(provider));
  // The service hears a call at once, but its answer takes 500 ms.
  community.onCall = (name) => (name ? 0 : 500);
  void other?.toggle();
  await clock.pass(10);
  community.onCall = () => 0;
  // The loop's words aren't used: `toggle` goes by what the button shows, so the first pass
  // follows and the second unfollows.
  for (const _ of ['follow', 'unfollow']) await Promise.all([one?.toggle(), clock.pass(10)]);
  // The other button's "following" comes in last and is published for a moment. As the seed has
  // changed since that button asked, it has the relation read again, which brings "unfollowed".
  await clock.pass(1000);
  expect(community.follows.size).toBe(0);
  for (const provider of providers) expect(container.read(provider).data?.status).toBe('unfollowed');
});

it('Whoever signs in while a follow is under way has a button of their own, also without a line', async () => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
  const { container, community, signIn } = openTestCommunity();
  const provider = communityFollowActionControllerProvider({ authorId: 'author0' });
  container.listen(provider, () => {});
  await clock.pass(10);
  community.onCall = (name) => {
    if (name === 'relation') throw new NetworkException('offline');
    return 100;
  };
  // Calls now take at least 100 ms, so this follow is still open when the viewer changes 10 ms
  // later.
  void container.handle(provider).toggle();
  await clock.pass(10);
  community.viewer = 'ben';
  signIn({ ...anna, id: 'ben' });
  // The first follow is answered in this time. `toggle` finds another viewer id by then and
  // publishes nothing, so it leaves the new viewer's seed alone.
  await clock.pass(1000);
  community.follows.clear();
  // The new viewer's relation can't be read, so the button starts from "unfollowed" and this must
  // follow, not unfollow.
  void container.handle(provider).toggle();
  await clock.pass(1000);
  expect([...community.follows]).toEqual(['ben>author0']);
  expect(container.read(provider).data).toMatchObject({ status: 'following', isSubmitting: false });
});

it('A button whose relation could not be read still follows', async () => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
  const { container, community } = openTestCommunity();
  const provider = communityFollowActionControllerProvider({ authorId: 'author0' });
  // Set before listening, because the button reads the relation as soon as it is built.
  community.onCall = (name) => {
    if (name === 'relation') throw new NetworkException('offline');
    return 0;
  };
  container.listen(provider, () => {});
  await clock.pass(10);
  expect(container.read(provider).status).toBe('error');
  // With an error and no data, `toggle` first takes the status to be "unfollowed"; without that
  // step it would return and send nothing.
  void container.handle(provider).toggle();
  await clock.pass(10);
  expect(container.read(provider).data?.status).toBe('following');
});
