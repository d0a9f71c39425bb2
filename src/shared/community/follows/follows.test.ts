import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { openTestCommunity } from '../open-test-community';
import {
  communityFollowActionControllerProvider,
  type FollowKey,
} from './community-follow-action-controller';
import { communityFollowCountPatchProvider } from './community-follow-signals';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => clock.restore());

it('Every button of an author knows when the viewer follows, also one that a page draws later', async () => {
  const { container, community } = openTestCommunity();
  const button = (key: Omit<FollowKey, 'authorId'> = {}) => {
    const provider = communityFollowActionControllerProvider({ authorId: 'author0', ...key });
    container.listen(provider, () => {});
    return () => container.read(provider).data?.status;
  };
  const [read, told] = [button(), button({ initialStatus: 'unfollowed' })];
  await clock.pass(10);
  expect([read(), told()]).toEqual(['unfollowed', 'unfollowed']);

  void container.handle(communityFollowActionControllerProvider({ authorId: 'author0' })).toggle();
  await clock.pass(10);
  expect([read(), told()]).toEqual(['following', 'following']);
  expect(container.read(communityFollowCountPatchProvider)).toMatchObject({ followeeId: 'author0' });
  // The list that this page was opened from was read before.
  expect(button({ initialStatus: 'unfollowed', useSeededStatus: false })()).toBe('following');
  expect(community.calls).toEqual(['relation', 'follow']);
});
