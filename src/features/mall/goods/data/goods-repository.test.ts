/*
 * Tests the goods repository against a fake network, partly through the product detail provider.
 * `shop` builds a container whose mall and community interfaces answer from a table of functions,
 * and records the names of the calls, so a test can check both what comes back and what was asked
 * for. Errors shown to the user are read from the global error provider. Time is a test clock that
 * stands still until a test moves it on, which makes time-outs and late answers repeatable.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallProdCommDataDto, parseMallProdCommPage } from '@/core/network/api/mall/mall-prod-comm-dto';
import { MallProductDetailDto } from '@/core/network/api/mall/mall-product-detail-dto';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider } from '@/core/storage/app-database';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { mallProductDetailProvider } from '../presentation/product/mall-product-detail-provider';
import { goodsRepositoryProvider, isProductGone } from './goods-repository';

const time = testClock();
// Retries and failed cache writes log warnings, which would only clutter the test output.
vi.spyOn(Log, 'w').mockImplementation(() => {});

/**
 * A parameter of type `never` lets each test declare the argument it expects without a cast.
 */
type Answers = Readonly<Record<string, (ask: never) => unknown>>;

/** A repository over these answers; `calls` has the names of all that was asked for. */
function shop(answers: Answers, isSignedIn = true) {
  const calls: string[] = [];
  // Whatever method is read from it exists, notes its name when called and gives the answer listed
  // under that name. A method without an answer gives null, just as an answer of undefined does.
  const resource = new Proxy(
    {},
    {
      get: (_, name: string) => async (ask: never) => {
        calls.push(name);
        return answers[name]?.(ask) ?? null;
      },
    },
  );
  // All resources are this one object, so answers are found by method name alone, whichever
  // resource the repository calls.
  const api = new Proxy({}, { get: () => resource });
  const { container, signIn } = openTestAccount(isSignedIn ? anna : null, [
    override(mallApiProvider, () => api as never),
    override(communityApiProvider, () => api as never),
    override(appDatabaseProvider, () => new AppDatabase(async () => null)),
  ]);
  const told = () => container.read(globalErrorProvider).map(({ message }) => message);
  return { container, goods: container.read(goodsRepositoryProvider), calls, told, signIn };
}

const cup = () => MallProductDetailDto.fromJson({ prodId: '7', prodName: '杯子', price: 9 });
const offline = () => Promise.reject(new NetworkException('offline', null, 'connection'));

it('opens a product without its reviews, and remembers who has looked at it', async () => {
  const { goods, calls, told } = shop({ getProdInfo: cup, getProdCommData: offline });
  expect(await goods.loadProductDetailPage('7')).toMatchObject({ prodName: '杯子', reviewTotal: 0 });
  // Saving the browse log isn't awaited by the load, so pending work has to run before `calls` is
  // checked.
  await time.pass(0);
  expect(calls).toContain('save');
  expect(told()).toEqual([]);

  // The same load for a guest must not save anything.
  const guest = shop({ getProdInfo: cup }, false);
  await guest.goods.loadProductDetailPage('7');
  await time.pass(0);
  expect(guest.calls).not.toContain('save');
});

it('opens a product whose reviews are late, and shows them when they are there', async () => {
  let answer = (_: unknown) => {};
  const reviews = new Promise((resolve) => (answer = resolve));
  const { container } = shop({ getProdInfo: cup, getProdCommData: () => reviews });
  const product = mallProductDetailProvider('7');
  const shown = () => container.read(product).data;
  container.listen(product, () => {});
  // This is how long a product waits for its reviews. After it the page stands with a total of 0,
  // and the late answer below raises that to 3.
  await time.pass(1000);
  expect(shown()).toMatchObject({ prodName: '杯子', reviewTotal: 0 });
  answer(MallProdCommDataDto.fromJson({ number: 3 }));
  await time.pass(0);
  expect(shown()).toMatchObject({ prodName: '杯子', reviewTotal: 3 });
});

it('tells of a product that can’t be had, but not of one that is gone', async () => {
  // This code is what `isProductGone` looks for, and such an outcome isn't told as an error.
  const gone = shop({ getProdInfo: () => Promise.reject(new ApiException('商品已下架', 'A00001')) });
  await expect(gone.goods.loadProductDetailPage('7')).rejects.toSatisfy(isProductGone);
  expect(gone.told()).toEqual([]);

  // With no answers at all the product comes back as null, which the repository turns into an
  // exception that is told once.
  const empty = shop({});
  await expect(empty.goods.loadProductDetailPage('7')).rejects.toThrow(ApiException);
  expect(empty.told()).toHaveLength(1);
});

// The service answers with the state after turning. Where that isn't the wanted one, the product
// was already as wanted and has to be turned back, which makes two calls.
it.each([
  [true, [true], 1],
  [true, [false, true], 2],
  [false, [false], 1],
  [false, [true, false], 2],
])('makes it a favourite (%s), where the service answers %j', async (wanted, answers, asked) => {
  const left = [...answers];
  const { goods, calls } = shop({ addOrCancel: () => left.shift() });
  await goods.collectProducts(['7'], wanted);
  expect(calls).toHaveLength(asked);
});

it('leaves the favourites of who has signed in meanwhile as they are', async () => {
  // The account changes during the first call, so whatever turn comes next is refused: only one
  // call is made, and the cancellation isn't told to the user.
  const { goods, calls, told, signIn } = shop({ addOrCancel: () => signIn({ ...anna, id: 'ben' }) });
  await expect(goods.collectProducts(['7', '8'], false)).rejects.toThrow(NetworkException);
  expect([calls, told()]).toEqual([['addOrCancel'], []]);
});

it('reads the favourites once for all who ask at a time, and no further than it must', async () => {
  const pages = [['1', '2'], ['3'], ['4']];
  const { goods, calls } = shop({
    collectionProds: ({ current }: { current: number }) => ({ pages: 3, prodIds: pages[current - 1] }),
  });
  const asked = ['3', ' 1 ', '3'].map((id) => goods.isProductCollected(id));
  expect(await Promise.all(asked)).toEqual([true, true, true]);
  // Product 3 is on the second page, so pages 1 and 2 are read, once for all three askers. Page 3
  // is never needed.
  expect(calls).toHaveLength(2);
  expect(await goods.isProductCollected('9')).toBe(false);
  // The pages were dropped when the last of the three was done, so looking for 9 reads all 3
  // again: 2 + 3 = 5.
  expect(calls).toHaveLength(5);
});

it('doesn’t take a list from before a change for the truth', async () => {
  // `answer` does nothing until the first list is asked for, and then releases that list on
  // demand.
  let [isFavourite, answer] = [false, (_: unknown) => {}];
  const { goods } = shop({
    addOrCancel: () => {
      isFavourite = true;
      return true;
    },
    collectionProds: () => {
      const prodIds = isFavourite ? ['7'] : [];
      return isFavourite
        ? { pages: 1, prodIds }
        : new Promise((resolve) => (answer = () => resolve({ pages: 1, prodIds })));
    },
  });
  // The first reader still waits for its old list when the change goes through. The second must
  // start on new pages instead of joining that wait, so the old answer gives false and the new one
  // true.
  const before = goods.isProductCollected('7');
  await goods.collectProducts(['7'], true);
  const after = goods.isProductCollected('7');
  answer(null);
  expect([await before, await after]).toEqual([false, true]);
});

it('takes the favourites of one user for nobody else’s', async () => {
  const answers: ((page: object) => void)[] = [];
  const { container, signIn } = shop({
    collectionProds: () => new Promise((answer) => answers.push(answer)),
  });
  // The repository is read again for each question, since after signing in the container has
  // another one, with pages of its own.
  const isCollected = () => container.read(goodsRepositoryProvider).isProductCollected('7');
  const ofAnna = isCollected();
  signIn({ ...anna, id: 'ben' });
  const ofBen = isCollected();
  answers[0]?.({ pages: 1, prodIds: ['7'] });
  answers[1]?.({ pages: 1, prodIds: [] });
  expect([await ofAnna, await ofBen]).toEqual([true, false]);
});

it('asks twice for the counts of reviews, and waits for neither for ever', async () => {
  const stats = MallProdCommDataDto.fromJson({ number: 3, positiveRating: '98.5%' });
  // The first request never settles, so only the time-out can end it.
  const answers = [new Promise(() => {}), stats];
  const { goods } = shop({ getProdCommData: () => answers.shift() });
  const seen: unknown[] = [];
  const reading = (async () => {
    for await (const counts of goods.watchProductReviewStats({ prodId: '7' })) seen.push(counts);
  })();
  // 15 seconds end the first attempt, and only then does the pause of 300 ms begin, so the clock
  // is moved in two steps.
  await time.pass(15_000);
  await time.pass(300);
  await reading;
  expect(seen).toMatchObject([{ number: 3, positiveRating: 98 }]);
});

it.each([
  [true, { likeCount: 4, liked: true }],
  [false, { likeCount: 4, liked: false }],
])('says what is thought of a review (signed in: %s)', async (isSignedIn, likes) => {
  const { goods } = shop(
    {
      // The second review has no id, so no likes can be matched to it and it keeps 0 and false.
      getProdCommPageByProd: () => parseMallProdCommPage({ records: [{ prodCommId: 5 }, {}], total: 2 }),
      queryTargetStats: () => [{ targetId: '5', likeCount: 4 }],
      // The fake would say liked for a guest too. That a guest gets false shows that the question
      // isn't asked.
      queryTargetLikeStatus: () => [{ targetId: '5', liked: true }],
    },
    isSignedIn,
  );
  const { records } = await goods.loadProductReviewPage({ prodId: '7' }, 1, -1);
  expect(records).toMatchObject([likes, { likeCount: 0, liked: false }]);
});
