/*
 * Tests the two feeds of a profile and the opening of a liked post. openTestProfile gets the
 * service's answers as functions, and each test listens to its feeds before the clock passes, so
 * that the first page is there when it looks.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { communityPublishedPostsProvider } from '@/shared/community/posts/community-published-posts';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { openTestProfile, testPosts } from '../../open-test-profile';
import { openLikedPost } from './open-liked-post';
import { mineDynamicFeedControllerProvider, mineLikesFeedControllerProvider } from './profile-posts';

const clock = testClock();
vi.spyOn(Log, 'w').mockImplementation(() => {});

/**
 * Both ends belong to it: ids(20, 25) gives the six numbers from 20 to 25.
 */
const ids = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, at) => from + at);

it('reads on after a page on which liked posts are gone', async () => {
  const likes = ({ pageNo }: { pageNo: number }) => {
    // Page 2 begins with post 20 again, which page 1 has already brought. It must be shown only
    // once.
    const posts = pageNo === 1 ? testPosts(...ids(1, 20)) : testPosts(...ids(20, 25));
    // Index 4 of page 1 is post 5, and null marks it as gone. Only 19 of the 20 entries are left,
    // yet hasMore has to stay true.
    return posts.map((post, at) => ({ post: pageNo === 1 && at === 4 ? null : post }));
  };
  const { container } = openTestProfile({ likes });
  const list = mineLikesFeedControllerProvider('anna');
  container.listen(list, () => {});
  await clock.pass(10);
  expect(container.read(list)).toMatchObject({ hasMore: true });
  void container.handle(list).loadMore();
  await clock.pass(10);
  const shown = container.read(list);
  // 1 to 25 without 5: 24 posts, in order and with a single 20.
  expect(shown.items.map(({ postId }) => Number(postId))).toEqual(ids(1, 25).filter((id) => id !== 5));
  expect(shown.hasMore).toBe(false);

  container.handle(list).removePostLocally('7');
  expect(container.read(list).items).toHaveLength(23);
});

// Of the four answers only the 404 counts as gone. The last one never settles, so the wait has to
// end by itself.
it.each([
  ['that is there', async () => testPosts(1)[0], { isOpened: true }],
  ['that is gone', () => Promise.reject(new ApiException('动态不存在', '404')), { isOpened: false }],
  ['without a line', () => Promise.reject(new NetworkException('offline')), { isOpened: true }],
  ['when nobody answers', () => new Promise(() => {}), { isOpened: true }],
])('opens a liked post %s', async (_, post, { isOpened }) => {
  const opened = vi.spyOn(AppRouteFacade, 'pushCommunityPostDetail').mockResolvedValue(undefined);
  const told = vi.spyOn(MvToast, 'show').mockReturnValue();
  opened.mockClear();
  told.mockClear();
  const { container } = openTestProfile({ post, likes: () => testPosts(1, 2).map((one) => ({ post: one })) });
  const list = mineLikesFeedControllerProvider('anna');
  container.listen(list, () => {});
  await clock.pass(10);
  const [first, second] = container.read(list).items;
  const screen = {
    container,
    isShown: true,
    // Turns false with the first push, as if the detail page now lay over the list.
    get isOnTop() {
      return opened.mock.calls.length === 0;
    },
  } as never;
  // The repeated call finds the check of this post still running and does nothing. The second post
  // gets past that, but by the end of its check the first page is open and isOnTop is false.
  void openLikedPost(screen, first as never);
  void openLikedPost(screen, first as never);
  if (isOpened) void openLikedPost(screen, second as never);
  // Has to outlast PATIENCE_MS, or the case without an answer would not have opened anything yet.
  await clock.pass(700);
  // Pages opened and toasts shown: three calls make one page and no toast, while a gone post makes
  // one toast and no page.
  expect([opened.mock.calls.length, told.mock.calls.length]).toEqual(isOpened ? [1, 0] : [0, 1]);
  expect(container.read(list).items).toHaveLength(isOpened ? 2 : 1);
});

it('shows what the viewer has just published among their own posts', async () => {
  const answers = { posts: () => testPosts(1) };
  const { container } = openTestProfile(answers);
  // 'anna' is the viewer, '7' somebody else; both feeds get their posts from the same answers.
  const [own, others] = [mineDynamicFeedControllerProvider('anna'), mineDynamicFeedControllerProvider('7')];
  for (const list of [own, others]) container.listen(list, () => {});
  await clock.pass(10);
  // Changed on the object that the profile was opened with, so that a later reading brings two
  // posts.
  answers.posts = () => testPosts(2, 1);
  container.handle(communityPublishedPostsProvider).add();
  await clock.pass(10);
  // A second reading would give either feed two posts. That '7' still has one shows that only the
  // viewer's own feed has read again.
  expect([own, others].map((list) => container.read(list).items.length)).toEqual([2, 1]);
});
