import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { PagedList } from '@/core/state/paged-list';
import { provideAsync, provideControllerFamily } from '@/core/state/provider';
import { mallSearchRepositoryProvider } from '../../data/mall-search-repository';
import type { MallSearch } from '../../domain/mall-search';

/** What a search finds in the mall. Each question has a list of its own, so a late answer comes to nobody else. */
class HomeMallSearchProducts extends PagedList<MallProductListItemDto> {
  protected override readonly failure = '商品搜索失败';
  protected override keyOf = ({ prodId }: MallProductListItemDto) => prodId;

  constructor(private readonly search: MallSearch) {
    super();
  }

  protected override readPage = (current: number) =>
    this.ref.handle(mallSearchRepositoryProvider).search(this.search, current);
}

export const homeMallSearchProductsProvider = provideControllerFamily(
  'homeMallSearchProductsProvider',
  (search: MallSearch) => new HomeMallSearchProducts(search),
  { key: (search) => JSON.stringify(search) },
);

export const mallHotSearchProvider = provideAsync('mallHotSearchProvider', (ref) =>
  ref.handle(mallSearchRepositoryProvider).getHotSearch(),
);
