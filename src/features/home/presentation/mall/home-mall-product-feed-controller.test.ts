/*
 * Runs the product feed in a real container with a stubbed repository, once without a category and
 * once with one. The first page comes from a generator and the second from a promise; the test
 * then checks the merged ids and that the list has ended.
 */
import { expect, it } from 'vitest';
import { Container, override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { homeRepositoryProvider } from '../../data/home-repository';
import { HomeHotProduct } from '../../domain/home-products';
import { homeMallProductFeedControllerProvider } from './home-mall-product-feed-controller';

/** None of them says which one it is. */
const pageOf = (...ids: string[]) => ({
  current: 1,
  pages: 2,
  products: ids.map((id) => HomeHotProduct.fromJson({ id })),
});

it.each([null, '7'])('category %s ends with its last page, and shows nothing twice', async (category) => {
  const first = async function* () {
    yield pageOf('tea', 'cup');
  };
  // Repeats 'cup' from the first page, so four products come in and three must remain.
  const second = async () => pageOf('cup', 'pot');
  const home = {
    watchHomeHotSalesProducts: first,
    watchHomeMallCategoryProducts: first,
    getHomeHotSalesProducts: second,
    getHomeMallCategoryProducts: second,
  };
  const container = new Container({
    overrides: [
      override(homeRepositoryProvider, () => home as never),
      override(currentUserIdProvider, () => null),
    ],
  });
  const list = homeMallProductFeedControllerProvider(category);
  container.listen(list, () => {});
  const feed = container.handle(list);
  await expect.poll(() => feed.state.status).toBe('ready');
  void feed.loadMore();
  await expect.poll(() => feed.state.page).toBe(2);
  expect(feed.state.items.map(({ id }) => id)).toEqual(['tea', 'cup', 'pot']);
  // The second page was asked for as 2 and there are 2 pages, so 2 < 2 is false, although the
  // answer itself still calls its page 1.
  expect(feed.state.hasMore).toBe(false);
});
