/*
 * Searches the mall's products page by page and fetches the hot search words, both through
 * ServiceCalls. They differ in how they fail: a search rejects and leaves its caller to deal with
 * it, while the hot words fall back to an empty list.
 */
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import type { MallHotSearchItem } from '@/core/network/api/mall/prods-api';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import type { ListPage } from '@/core/state/paged-list';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { asked, type MallSearch } from '../domain/mall-search';

const OFF_SALE = 0;
const searching = serviceCall('商品搜索', 'search products');

export interface MallSearchRepository {
  /** Fails with the user told. */
  search(search: MallSearch, current: number): Promise<ListPage<MallProductListItemDto>>;
  /** None where they can't be had; nobody misses them. */
  getHotSearch(): Promise<readonly MallHotSearchItem[]>;
}

export const mallSearchRepositoryProvider = provide(
  'mallSearchRepositoryProvider',
  (ref): MallSearchRepository => {
    const { prods } = ref.handle(mallApiProvider);
    const calls = new ServiceCalls(ref);
    return {
      async search(search, current) {
        // Read anew for each search, so a change of user shows in the next one without the
        // repository being rebuilt.
        const userId = ref.container.read(currentUserIdProvider) ?? '';
        const page = await calls.make(searching, () =>
          prods.searchProductPage({ ...asked(search, current), userId }),
        );
        // Filtered after the fetch, so a page can hold fewer items than were sent, or none, and
        // still have others after it.
        const items = page.products.filter(({ status }) => status !== OFF_SALE);
        // Goes by page numbers and not by the items left: of 3 pages, the 2nd has more and the 3rd
        // hasn't.
        return { items, hasMore: current < page.pages };
      },
      getHotSearch: () => calls.make({ name: '热搜词' }, () => prods.getHotSearch()).catch(() => []),
    };
  },
  { keep: 'app' },
);
