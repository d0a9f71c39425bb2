/*
 * Feeds a paged product list from one of two repository sources, chosen by whether the category is
 * null. The first page is read as a stream that may bring several versions, later pages as single
 * answers, and both pass through feedPage to become items and a hasMore flag. The user id is
 * stored while the state is built, and the reads take it from there.
 */
import { type ListPage, PagedList, type PagedListState, type Watching } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { homeRepositoryProvider } from '../../data/home-repository';
import type { HomeHotProduct, HomeHotSalesResult } from '../../domain/home-products';

const PRODUCTS_A_PAGE = 20;
/**
 * Twenty minutes, passed with the first page of the hot sales only.
 */
const REFRESH_MS = 20 * 60_000;

/** The products of one category, or what sells best of all. Another user has other ones. */
class HomeMallProductFeedController extends PagedList<HomeHotProduct> {
  protected override readonly failure = '首页商城商品流加载失败';
  /**
   * Products with the same id count as one, so one that slips onto a later page between two reads
   * isn't listed again.
   */
  protected override keyOf = ({ id }: HomeHotProduct) => id;
  private userId: string | null = null;

  constructor(private readonly categoryId: string | null) {
    super();
  }

  protected override build(): PagedListState<HomeHotProduct> {
    // Must be set before super.build(), so that a read started from there finds the current user
    // and not the initial null.
    this.userId = this.ref.watch(currentUserIdProvider);
    return super.build();
  }

  protected override async *watchFirstPage(how: Watching): AsyncGenerator<ListPage<HomeHotProduct>> {
    // In both requests `how` is spread last, so a key that it shares with the options before it
    // wins.
    const { categoryId, userId, repository } = this;
    const pages =
      categoryId === null
        ? repository.watchHomeHotSalesProducts({
            size: PRODUCTS_A_PAGE,
            userId,
            refreshInterval: REFRESH_MS,
            ...how,
          })
        : repository.watchHomeMallCategoryProducts({ categoryId, userId, ...how });
    for await (const page of pages) yield feedPage(page, 1);
  }

  protected override async readPage(current: number): Promise<ListPage<HomeHotProduct>> {
    const { categoryId, userId, repository } = this;
    const page =
      categoryId === null
        ? await repository.getHomeHotSalesProducts({ current, size: PRODUCTS_A_PAGE, userId })
        : await repository.getHomeMallCategoryProducts({ categoryId, current });
    // With 3 pages, asking for 2 gives 2 < 3 and more to come, while asking for 3 ends the list.
    return feedPage(page, current);
  }

  private get repository() {
    return this.ref.handle(homeRepositoryProvider);
  }
}

/** By the number that was asked for: not every answer says its own. */
const feedPage = ({ products, pages }: HomeHotSalesResult, current: number): ListPage<HomeHotProduct> => ({
  items: products,
  hasMore: current < pages,
});

/**
 * The argument goes straight to the constructor: null gives the hot sales, an id gives that
 * category's products.
 */
export const homeMallProductFeedControllerProvider = provideControllerFamily(
  'homeMallProductFeedControllerProvider',
  (categoryId: string | null) => new HomeMallProductFeedController(categoryId),
);
