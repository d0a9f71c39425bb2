/*
 * Checks the paging of a mall search against a stub API, loading the first page and then one more.
 */
import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { Container, override } from '@/core/state/container';
import { noFilter } from '../../domain/mall-search';
import { homeMallSearchProductsProvider } from './home-mall-search-products';

it('ends with the last page, also when that doesn’t say its number, and shows nothing twice', async () => {
  // 'cup' is on two pages, so twice two products give three items. The empty third page isn't
  // needed: with two pages in all, the second ends the list.
  const pages = [['tea', 'cup'], ['cup', 'pot'], []];
  // Answers that it is page 1 whatever was asked, so the list has to go by the number it asked
  // for.
  const searchProductPage = async ({ current }: { current: number }) => ({
    current: 1,
    pages: 2,
    products: (pages[current - 1] ?? []).map((prodId) => MallProductListItemDto.fromJson({ prodId })),
  });
  const container = new Container({
    overrides: [override(mallApiProvider, () => ({ prods: { searchProductPage } }) as unknown as MallApi)],
  });
  const list = homeMallSearchProductsProvider({ keyword: 'tea', sort: 'all', ...noFilter });
  container.listen(list, () => {});
  const found = container.handle(list);
  await expect.poll(() => found.state.status).toBe('ready');
  void found.loadMore();
  await expect.poll(() => found.state.page).toBe(2);
  expect(found.state.items.map(({ prodId }) => prodId)).toEqual(['tea', 'cup', 'pot']);
  expect(found.state.hasMore).toBe(false);
});
