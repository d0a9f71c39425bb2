/*
 * Runs the follow counts against a service that first answers and then doesn't, with published
 * changes in between.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { publishFollowChange } from '@/shared/community/follows/community-follow-signals';
import { openTestProfile } from '../../open-test-profile';
import { mineFollowStatsControllerProvider } from './mine-follow-stats-controller';

const clock = testClock();
// A failed refresh writes a warning, which is expected here.
vi.spyOn(Log, 'w').mockImplementation(() => {});

it('follows what the viewer does at once, and keeps it when the service can’t be asked', async () => {
  const said = { userId: '7', followingCount: 3, followerCount: 9, sendDiamondTotal: 5 };
  const answers: Record<string, () => unknown> = { stats: () => said };
  const { container } = openTestProfile(answers);
  const stats = mineFollowStatsControllerProvider('7');
  container.listen(stats, () => {});
  await clock.pass(10);
  delete answers.stats;
  const change = { followerId: 'anna', followeeId: '7', status: 'following' } as const;
  // User 7 is the one followed, so just `followerCount` is taken, 9 becoming 10; `followingCount`
  // stays 3 although the change says 5.
  publishFollowChange(container, { ...change, followerCount: 10, followingCount: 5 });
  expect(container.read(stats)).toEqual({ ...said, followerCount: 10 });
  await clock.pass(10);
  expect(container.read(stats)).toEqual({ ...said, followerCount: 10 });
  // Neither side is user 7, so 1 and 6 are both ignored.
  publishFollowChange(container, { ...change, followeeId: '8', followerCount: 1, followingCount: 6 });
  expect(container.read(stats)?.followerCount).toBe(10);
});
