/*
 * Runs the liked posts kept on the device against a test community whose stored rows are given as
 * plain objects. The tests open it through `open`, then check the order of the list or the row
 * written for the account. Two of them fail or hold back the cache read, to see that stored likes
 * survive a like made meanwhile.
 */
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { CommunityPostDto } from '@/core/network/api/community/community-post-dto';
import { appDatabaseProvider } from '@/core/storage/app-database';
import { anna } from '../../account/open-test-account';
import { openTestCommunity } from '../open-test-community';
import { communityLikedPostsLocalControllerProvider } from './community-liked-posts-local-controller';

const clock = testClock();

const post = (postId: string) => CommunityPostDto.fromJson({ postId, content: `post ${postId}` });
/**
 * 8 was liked after 7, so it comes first when the list is shown. The third entry has no post and
 * never appears in the expected ids.
 */
const stored = {
  'community:liked_posts:v2:anna': [
    { likedAt: '2025-01-01T00:00:00Z', post: { postId: '7' } },
    { likedAt: '2025-03-01T00:00:00Z', post: { postId: '8' } },
    { likedAt: '2025-03-02T00:00:00Z' },
  ],
};

function open(kept: Record<string, unknown>) {
  const test = openTestCommunity({ stored: kept });
  const list = test.container.handle(communityLikedPostsLocalControllerProvider);
  return { ...test, list, ids: () => list.state.map((entry) => entry.post.postId).join() };
}

it('The first like of a run joins those that are stored, and all are there in the next', async () => {
  const { list, ids, rows } = open(stored);
  // None waits for the one before. Liked again, 7 moves to the front instead of standing twice; 8
  // keeps its place until `pruneUnliked`.
  await Promise.all([list.upsertLiked(post('9')), list.upsertLiked(post('7')), list.markUnliked(4, '8')]);
  expect(ids()).toBe('7,9,8');
  await list.pruneUnliked();
  expect(ids()).toBe('7,9');

  const kept = Object.fromEntries([...rows].map(([key, row]) => [key, JSON.parse(row.value)]));
  const next = open(kept);
  await clock.pass(10);
  expect(next.ids()).toBe('7,9');
  expect(next.list.state[1]?.post).toMatchObject({ content: 'post 9', liked: true });
});

it('A list that can’t be read at first isn’t written over by the next like', async () => {
  const { container, list, ids, rows } = open(stored);
  // Only one read fails. The later ones reach the database, which is how 8 and 7 can still join 9.
  vi.spyOn(container.read(appDatabaseProvider), 'getCache').mockRejectedValueOnce(new Error('busy'));
  await list.upsertLiked(post('9'));
  expect(ids()).toBe('9,8,7');
  expect(rows.get('community:liked_posts:v2:anna')?.value).toContain('"7"');
});

it('What was liked right before another account takes over joins the list of who liked it', async () => {
  const { container, list, rows, signIn } = open(stored);
  const reading = deferred<void>();
  const database = container.read(appDatabaseProvider);
  // Bound before the spy is set, or the mock would call itself.
  const read = database.getCache.bind(database);
  vi.spyOn(database, 'getCache').mockImplementation((key) => reading.promise.then(() => read(key)));
  const liking = Promise.all([list.upsertLiked(post('9')), list.upsertLiked(post('10'))]);
  // The reads are held until ben has signed in, yet both likes must land under anna's key.
  signIn({ ...anna, id: 'ben' });
  reading.resolve();
  await liking;
  const kept = JSON.parse(rows.get('community:liked_posts:v2:anna')?.value ?? '[]');
  expect(kept.map((entry: { post: { postId: string } }) => entry.post.postId)).toEqual(['10', '9', '8', '7']);
});

it('A list from before posts had times keeps its order', async () => {
  // Bare posts without `likedAt`. The order 3, 1, 2 would show a sort by id in either direction.
  const { ids } = open({
    'community:liked_posts:v1:anna': [{ postId: '3' }, { postId: '1' }, { postId: '2' }],
  });
  await clock.pass(10);
  expect(ids()).toBe('3,1,2');
});
