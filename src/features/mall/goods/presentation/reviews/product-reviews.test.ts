/*
 * Runs the choice of reviews and its lists against a repository that holds page and like requests
 * open until a test settles them. Requests for pages are kept in the order they were made, so
 * `asked[0]` belongs to the list that opens by itself, and later entries come from `select` or a
 * change of account. A test therefore selects first, settles the matching entry, and then reads
 * what is to be seen through `look`.
 */
import { expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { Page } from '@/core/network/page';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import type { GoodsRepository } from '../../../shop/domain/repositories';
import { goodsRepositoryProvider } from '../../data/goods-repository';
import { mallProductReviewsProvider, type ReviewFilter, reviewListProvider } from './product-reviews';

const time = testClock();
vi.spyOn(Log, 'w').mockImplementation(() => {});

const of = { prodId: '7' };

/** A page of reviews whose answers come when a test says so. */
function openPage() {
  const asked: {
    filter: number;
    page: number;
    answer: (...ids: string[]) => Promise<void>;
    fail: () => Promise<void>;
  }[] = [];
  const likes: Deferred<{ liked: boolean; likeCount: number }>[] = [];
  const repository: Partial<GoodsRepository> = {
    loadProductReviewPage: (_, page, filter) => {
      const waiting = deferred<Page<never>>();
      const records = (ids: string[]) =>
        ids.map((prodCommId) => ({ prodCommId, likeCount: 0, liked: false }));
      // Settles the request first and then lets 80 ms pass. The stats stream yields no counts, so
      // a list waits out its whole head start before it takes the page; with less time it would
      // still be loading.
      const then = async (end: () => void) => {
        end();
        await time.pass(80);
      };
      asked.push({
        filter,
        page,
        answer: (...ids) =>
          then(() =>
            waiting.resolve(Page.of(records(ids) as never[], { total: 20, size: 10, current: page })),
          ),
        fail: () => then(() => waiting.reject(new Error('offline'))),
      });
      return waiting.promise;
    },
    watchProductReviewStats: async function* () {},
    operateProductReviewLike: () => {
      const like = deferred<{ liked: boolean; likeCount: number }>();
      likes.push(like);
      return like.promise;
    },
  };
  const { container, signIn } = openTestAccount(null, [
    override(goodsRepositoryProvider, () => repository as GoodsRepository),
  ]);
  const choice = mallProductReviewsProvider(of);
  // Listening builds the choice, which opens the list for -1. That is why `asked[0]` is there as
  // soon as `openPage` returns.
  container.listen(choice, () => {});
  const list = (filter: ReviewFilter) => reviewListProvider({ ...of, filter });
  return {
    asked,
    likes,
    signIn,
    select: (filter: ReviewFilter) => container.handle(choice).select(filter),
    /** What is chosen, and the reviews that are to be seen. */
    look() {
      // Reads the list of `shown`, not of `selected`, so that `[1, 'a', 'b']` means: 1 is chosen
      // while the reviews of -1 are still in sight.
      const { selected, shown } = container.read(choice);
      return [selected, ...container.read(list(shown)).items.map(({ prodCommId }) => prodCommId)];
    },
    like: (id: string) => container.handle(list(-1)).toggleReviewLike({ prodCommId: id } as never),
    first: () => container.read(list(-1)).items[0],
  };
}

it('keeps the old reviews in sight until those of the new choice are there', async () => {
  const page = openPage();
  await page.asked[0]?.answer('a', 'b');
  page.select(0);
  expect(page.look()).toEqual([0, 'a', 'b']);
  page.select(1);
  // This answers the request for 0 after 1 has been chosen. The list takes it, but the choice
  // ignores a list that isn't the selected one, so `shown` stays at -1.
  await page.asked[1]?.answer('good');
  expect(page.look()).toEqual([1, 'a', 'b']);
  await page.asked[2]?.answer('middling');
  expect(page.look()).toEqual([1, 'middling']);
});

it('shows a former choice at once and renews it; the same choice again does nothing', async () => {
  const page = openPage();
  await page.asked[0]?.answer('a');
  page.select(0);
  await page.asked[1]?.answer('good');
  page.select(-1);
  page.select(-1);
  expect(page.look()).toEqual([-1, 'a']);
  // The requests are for -1, 0 and -1 again. The second `select(-1)` finds it selected already and
  // returns before it loads anything.
  expect(page.asked).toHaveLength(3);
  await page.asked[2]?.answer('newer', 'a');
  expect(page.look()).toEqual([-1, 'newer', 'a']);
});

it('goes back to the reviews that are there when others can’t be had, and tries again', async () => {
  const page = openPage();
  await page.asked[0]?.answer('a');
  page.select(2);
  await page.asked[1]?.fail();
  expect(page.look()).toEqual([-1, 'a']);
  // The list for 2 was opened before and won't read itself again, so `select` has to load it. The
  // choice had fallen back to -1, otherwise this call would count as the same choice.
  page.select(2);
  await page.asked[2]?.answer('bad');
  expect(page.look()).toEqual([2, 'bad']);
});

it('likes at once, only once at a time, and takes back what the service refuses', async () => {
  const page = openPage();
  await page.asked[0]?.answer('a');
  const liking = page.like('a');
  // The first call has marked the review as pending before its first wait, so this one returns
  // without asking the service.
  void page.like('a');
  expect(page.first()).toMatchObject({ liked: true, likeCount: 1, likePending: true });
  expect(page.likes).toHaveLength(1);
  page.likes[0]?.resolve({ liked: true, likeCount: 9 });
  await liking;
  // The service's count replaces the guess: 1 was shown, 9 was answered.
  expect(page.first()).toMatchObject({ liked: true, likeCount: 9, likePending: false });

  // Ids are compared without the blanks around them. The guess is 9 - 1 = 8, and the refusal
  // brings back the 9 from before the tap.
  const unliking = page.like(' a ');
  expect(page.first()).toMatchObject({ liked: false, likeCount: 8 });
  page.likes[1]?.reject(new Error('no'));
  await unliking;
  expect(page.first()).toMatchObject({ liked: true, likeCount: 9, likePending: false });
});

it('stays where it is for a guest who signs in, and is read anew for whoever follows a user', async () => {
  const page = openPage();
  await page.asked[0]?.answer('a');
  page.signIn(anna);
  expect([page.look(), page.asked.length]).toEqual([[-1, 'a'], 1]);
  // Signing out rebuilds the list, which is empty until its new request, the second, is answered.
  // The guest's signing in above caused none.
  page.signIn(null);
  expect([page.look(), page.asked.length]).toEqual([[-1], 2]);
});
