/*
 * Tests the cache of seen profiles through the providers that a profile page reads, and once
 * directly. Passing the `rows` of one test profile to the next plays the part of a device's
 * storage that outlives a restart. Time comes from a test clock, which has to pass the cache's
 * write delay of 1000 ms before a later opening can find anything.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { communityAuthorFollowSeedProvider } from '@/shared/community/follows/community-author-follow-seeds';
import { ben, openTestProfile, testPosts } from '../open-test-profile';
import { mineFollowStatsControllerProvider } from '../presentation/identity/mine-follow-stats-controller';
import { mineDynamicFeedControllerProvider } from '../presentation/posts/profile-posts';
import { userProfileControllerProvider } from '../presentation/user/user-profile-controller';
import { seenProfilesProvider } from './seen-profiles';

const clock = testClock();
// Keeps the warnings of failed loads and writes out of the test output.
vi.spyOn(Log, 'w').mockImplementation(() => {});

const stats = { userId: '7', followingCount: 3, followerCount: 9, sendDiamondTotal: 5 };

function lookAtBen({ container }: ReturnType<typeof openTestProfile>) {
  const all = {
    profile: userProfileControllerProvider('7'),
    stats: mineFollowStatsControllerProvider('7'),
    posts: mineDynamicFeedControllerProvider('7'),
  };
  // Listening is what sets the loading going and keeps the providers in use; one test calls this
  // function for that alone and drops the reader it returns.
  for (const provider of Object.values(all)) container.listen(provider as never, () => {});
  return () => ({
    name: container.read(all.profile).data?.nickName,
    fans: container.read(all.stats)?.followerCount,
    posts: container.read(all.posts).items.map(({ postId }) => postId),
  });
}

it('opens a profile whole from what was seen last, also without a line', async () => {
  const first = openTestProfile({ home: () => ben, stats: () => stats, posts: () => testPosts(1, 2) });
  const seen = lookAtBen(first);
  // None of the three providers above delivers the relation, so it is put in by hand and checked
  // at the end through the follow seed.
  first.container.read(seenProfilesProvider).keep('7', { relation: 'mutual' });
  await clock.pass(2000);
  expect(seen()).toEqual({ name: 'Ben', fans: 9, posts: ['1', '2'] });

  // No answers are given this time, so whatever shows up must come from the rows that the first
  // opening wrote.
  const offline = openTestProfile({}, first.rows);
  const shown = lookAtBen(offline);
  await clock.pass(10);
  expect(shown()).toEqual({ name: 'Ben', fans: 9, posts: ['1', '2'] });
  expect(offline.container.read(userProfileControllerProvider('7'))).toMatchObject({
    status: 'data',
    data: { gender: 1, followCount: 3, signature: 'hi' },
  });
  expect(offline.container.read(communityAuthorFollowSeedProvider('7'))?.status).toBe('mutual');
});

it('shows what was seen last until the service answers, and then that', async () => {
  const { rows } = openTestProfile({});
  const before = openTestProfile({ home: () => ben, stats: () => stats, posts: () => testPosts(1) }, rows);
  lookAtBen(before);
  await clock.pass(2000);

  // Answers 500 ms after the call. The check at 10 ms thus sees the kept values, and the one at
  // 510 ms the new ones.
  const late = <T>(answer: T) => new Promise<T>((resolve) => void clock.after(500, () => resolve(answer)));
  const now = openTestProfile(
    {
      home: () => late({ ...ben, nickName: 'Benny' }),
      stats: () => late({ ...stats, followerCount: 10 }),
      posts: () => late(testPosts(3, 1)),
    },
    rows,
  );
  const shown = lookAtBen(now);
  await clock.pass(10);
  expect(shown()).toEqual({ name: 'Ben', fans: 9, posts: ['1'] });
  await clock.pass(500);
  expect(shown()).toEqual({ name: 'Benny', fans: 10, posts: ['3', '1'] });
});

it('keeps the twenty that were looked at last', async () => {
  const { container, rows } = openTestProfile({});
  const seen = container.read(seenProfilesProvider);
  for (let id = 1; id <= 25; id++) {
    seen.keep(`${id}`, { stats: { ...stats, userId: `${id}` } });
    // Longer than the write delay, so each profile is stored, and the list trimmed, before the
    // next one comes.
    await clock.pass(1100);
  }
  // Of 25 profiles, 6 to 25 are left, and 6 is the next to go. Keeping it again moves it to the
  // front without pushing another out.
  seen.keep('6', { relation: 'following' });
  await clock.pass(1100);
  // And the list of them.
  expect(rows.size).toBe(21);
  // The profile of 5 made way when 25 came, so it reads as never seen. That of 6 has the new
  // relation beside its earlier stats, as a part is merged and doesn't replace the whole.
  expect((await seen.of('5')).stats).toBeNull();
  expect(await seen.of('6')).toMatchObject({ relation: 'following', stats: { userId: '6' } });
});
