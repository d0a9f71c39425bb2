/**
 * The home page's one source of data. Each section can be asked for, or watched: then the last answer that the device
 * knows comes first and the service's after it, and a refresh that fails behind it disturbs nobody.
 */
import { asJsonObject } from '@/core/json/json-object';
import { int, many, record, trimmed } from '@/core/json/record';
import { Log } from '@/core/log/log';
import {
  type HomeApi,
  HomeLiveRoomDto,
  type HomeLiveTypeOptionDto,
  homeApiProvider,
  IndexImgDto,
} from '@/core/network/api/home/home-api';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallCategoryDto } from '@/core/network/api/mall/mall-category-api';
import type { MallProductPageResult } from '@/core/network/api/mall/prods-api';
import { Page } from '@/core/network/page';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import type { Watching } from '@/core/state/paged-list';
import { provide } from '@/core/state/provider';
import { type CacheManager, cacheManagerProvider } from '@/core/storage/cache-manager';
import { HomeHotProduct, type HomeHotSalesResult, onSale } from '../domain/home-products';
import { IndexImg } from '../domain/index-img';
import { selectFirstUsableSplashAdvertisement } from '../domain/splash-advertisement';

/**
 * In milliseconds, as are the intervals built on it: 5 * MINUTE is 300,000.
 */
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/** How the service tells pictures by their place. */
const BANNER = 0;
/**
 * Sent to the service as `imgType`. BANNER is also part of the banners' cache key.
 */
const SPLASH = 3;
/**
 * Goes into the cache key alone; the request for a category's products names no size.
 */
const PRODUCTS_A_PAGE = 20;
/**
 * Reading, storing and clearing the splash's picture must all use this one key, or a cleared
 * picture would still be found.
 */
const SPLASH_KEY = 'home:splash_advertisement:v1';

interface Asking {
  /** Whether the user hears of a failure; unless told otherwise. */
  readonly reportErrors?: boolean;
}

/** An answer as the device keeps it. */
interface Section<T> {
  /**
   * Has to hold whatever changes the answer, such as size, category or user. Otherwise one list
   * would be shown in place of another.
   */
  readonly key: string;
  readonly refreshInterval: number;
  readonly fetcher: () => Promise<T>;
  /**
   * Gets plain JSON from the device and has to rebuild the same shape that `fetcher` gives,
   * derived fields included.
   */
  readonly decoder: (json: unknown) => T;
  /**
   * Needed only where the value holds more than should be stored; without one, `watch` stores the
   * value as it is.
   */
  readonly encoder?: (value: T) => unknown;
}

/**
 * The `get` methods ask the service directly. The `watch` methods wrap them in a `Section` and
 * leave it to the cache when to ask, always for the first page where there are pages. Live rooms
 * and products go through `calls.make`, which can tell the user of a failure; their watchers turn
 * that off, so that a failed refresh reaches only `onError`.
 */
export class HomeRepositoryImpl {
  constructor(
    private readonly home: HomeApi,
    private readonly mall: Pick<MallApi, 'prods' | 'category'>,
    private readonly calls: ServiceCalls,
    private readonly cache: CacheManager,
  ) {}

  // ── pictures ──────────────────────────────────────────────────────────────────────────────────────────────────

  async getIndexImgs(imgType: number): Promise<readonly IndexImg[]> {
    return (await this.home.getIndexImgs({ imgType })).map(IndexImg.of);
  }

  watchIndexImgs(how?: Watching) {
    return this.watch(how, {
      key: `home:index_imgs:v1:${BANNER}`,
      refreshInterval: 5 * MINUTE,
      fetcher: () => this.getIndexImgs(BANNER),
      // The parsed settings aren't stored, so they are made again from the `extra` string of each
      // picture.
      decoder: (json) => many(IndexImgDto)(json).map(IndexImg.of),
      encoder: (images) => images.map(withoutParsedExtra),
    });
  }

  /** The last one that the service had, without asking it. */
  async getCachedSplashAdvertisement(): Promise<IndexImg | null> {
    // The cache wants a fetcher even here. This one rejects, so that no path can lead to the
    // network, and the rejection ends as null below like any other failure to read.
    const fetcher = () => Promise.reject(new Error('开屏广告缓存读取不允许回退网络'));
    return this.cache.execute({ ...splashImage, strategy: 'cacheOnly', fetcher }).catch(() => null);
  }

  /**
   * The service is asked first. If that fails, the error goes to the caller and the stored picture
   * stays as it was; only an answer without a usable picture removes it.
   */
  async refreshSplashAdvertisement(): Promise<IndexImg | null> {
    const image = selectFirstUsableSplashAdvertisement(await this.getIndexImgs(SPLASH));
    if (image) {
      // The picture is already here, so the fetcher merely hands it over to be stored, with a
      // lifetime of 30 days.
      const fetcher = async () => image;
      return this.cache.execute({ ...splashImage, strategy: 'networkFirst', ttl: 30 * DAY, fetcher });
    }
    // A row that can't be cleared is logged and no more: the caller still learns that there is no
    // picture now.
    await this.cache.clearCache(SPLASH_KEY).catch((error) => Log.w('清理空开屏广告缓存失败', error));
    return null;
  }

  // ── live rooms ────────────────────────────────────────────────────────────────────────────────────────────────

  getHomeLiveRooms({
    reportErrors,
    ...page
  }: Asking & { current: number; size: number; category?: number | undefined }): Promise<
    Page<HomeLiveRoomDto>
  > {
    // `reportErrors` has been split off above, so the service sees only the page, the size and the
    // category.
    return this.calls.make(
      { ...serviceCall('获取直播列表', 'load live rooms'), quiet: quietUnless(reportErrors) },
      () => this.home.getHomeLiveRooms(page),
    );
  }

  watchHomeLiveRooms({ size, category, ...how }: Watching & { size: number; category?: number | undefined }) {
    // With size 10 and no category this gives `home:live_rooms:v2:1:10:1::`, and with category 0
    // it ends in `::0`, as `??` replaces only null and undefined.
    return this.watch(how, {
      key: `home:live_rooms:v2:1:${size}:1::${category ?? ''}`,
      refreshInterval: 5 * MINUTE,
      fetcher: () => this.getHomeLiveRooms({ current: 1, size, category, reportErrors: false }),
      decoder: (json) => {
        // The stored form is a bare object, so a real Page is built from it again.
        const { records, total, size, current } = asJsonObject(json);
        const counts = { total: int(total), size: int(size), current: int(current) };
        return Page.of(many(HomeLiveRoomDto)(records), counts);
      },
      encoder: ({ records, total, size, current }) => ({ records, total, size, current }),
    });
  }

  async getHomeLiveTypeOptions(): Promise<readonly HomeLiveTypeOptionDto[]> {
    return named(await this.home.getHomeLiveTypeOptions());
  }

  watchHomeLiveTypeOptions(how?: Watching) {
    return this.watch(how, {
      key: 'home:live_type_options:v1',
      refreshInterval: 5 * MINUTE,
      fetcher: () => this.getHomeLiveTypeOptions(),
      // The same filter as for a fresh answer, so a stored option without a label isn't shown
      // either.
      decoder: (json) => named(many(record({ code: int, label: trimmed }))(json)),
    });
  }

  // ── mall ──────────────────────────────────────────────────────────────────────────────────────────────────────

  async getHomeMallCategories(): Promise<readonly MallCategoryDto[]> {
    return (await this.mall.category.getCategoryInfo()).filter(({ categoryName }) => categoryName);
  }

  watchHomeMallCategories(how?: Watching) {
    return this.watch(how, {
      key: 'home:mall_categories:v1',
      refreshInterval: 20 * MINUTE,
      fetcher: () => this.getHomeMallCategories(),
      decoder: (json) => many(MallCategoryDto)(json).filter(({ categoryId }) => categoryId),
    });
  }

  getHomeMallCategoryProducts({
    categoryId,
    current,
    reportErrors,
  }: Asking & { categoryId: string; current: number }): Promise<HomeHotSalesResult> {
    return this.products(reportErrors, () =>
      this.mall.prods.getRenovationPage({ current, primaryCategoryId: categoryId }),
    );
  }

  watchHomeMallCategoryProducts({
    categoryId,
    userId,
    ...how
  }: Watching & { categoryId: string; userId?: string | null }) {
    // Trimmed once for both the key and the request, so that ' 12 ' and '12' share one row.
    const category = categoryId.trim();
    // The user is in the key but not in the request, which keeps a separate row for each user.
    // Category 12 without a user gives `home:mall_category_products:v1:1:20:12:`.
    return this.watch(how, {
      key: `home:mall_category_products:v1:1:${PRODUCTS_A_PAGE}:${category}:${userId?.trim() ?? ''}`,
      refreshInterval: 20 * MINUTE,
      fetcher: () =>
        this.getHomeMallCategoryProducts({ categoryId: category, current: 1, reportErrors: false }),
      decoder: readProducts,
    });
  }

  getHomeHotSalesProducts({
    reportErrors,
    userId,
    ...page
  }: Asking & { current: number; size: number; userId?: string | null }): Promise<HomeHotSalesResult> {
    return this.products(reportErrors, () =>
      this.mall.prods.getHotSalesPage({ ...page, userId: userId ?? undefined }),
    );
  }

  watchHomeHotSalesProducts({
    size,
    userId,
    refreshInterval,
    ...how
  }: Watching & { size: number; userId?: string | null; refreshInterval: number }) {
    // Nobody signed in counts as the empty string, which leaves the end of the key empty.
    const user = userId?.trim() ?? '';
    return this.watch(how, {
      key: `home:hot_sales:v1:1:${size}:${user}`,
      refreshInterval,
      fetcher: () => this.getHomeHotSalesProducts({ current: 1, size, userId: user, reportErrors: false }),
      decoder: readProducts,
    });
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  private watch<T>({ forceRefresh, onError }: Watching = {}, section: Section<T>) {
    // Set after `...section` below, so that a section without an encoder gets this one instead of
    // undefined.
    const encoder = section.encoder ?? ((value: T) => value);
    return this.cache.watchRefreshIntervalCache({
      ...section,
      encoder,
      forceRefresh,
      onRefreshError: onError,
    });
  }

  /**
   * Both product lists end here, so they share the wording of failures and the filter for what is
   * on sale.
   */
  private async products(
    reportErrors: boolean | undefined,
    ask: () => Promise<MallProductPageResult>,
  ): Promise<HomeHotSalesResult> {
    const page = await this.calls.make(
      { ...serviceCall('获取商品列表', 'load products'), quiet: quietUnless(reportErrors) },
      ask,
    );
    // Filtering may leave fewer products than the service sent, even none, while `current` and
    // `pages` stay the service's. Whether more pages follow can't be told from the number of
    // products.
    return { ...page, products: onSale(page.products) };
  }
}

/** Who works in the background tells nobody. */
const quietUnless = (isTold = true) => (isTold ? undefined : 'always');

/**
 * Takes out the one derived field, which `IndexImg.of` can make again from `extra`.
 */
const withoutParsedExtra = ({ navigationExtra: _, ...image }: IndexImg) => image;

/**
 * Shared by the reading and the storing side, so that what one writes the other can decode.
 */
const splashImage = {
  key: SPLASH_KEY,
  decoder: (json: unknown) => IndexImg.of(IndexImgDto.fromJson(asJsonObject(json))),
  encoder: withoutParsedExtra,
};

const named = <T extends { readonly label: string }>(options: readonly T[]) =>
  options.filter(({ label }) => label);

/**
 * Doesn't filter by status again, since `products` did so before the answer was stored.
 */
function readProducts(json: unknown): HomeHotSalesResult {
  const { products, current, pages } = asJsonObject(json);
  return { products: many(HomeHotProduct)(products), current: int(current), pages: int(pages) };
}

/**
 * Kept for the whole app, so that screens which come and go share one repository.
 */
export const homeRepositoryProvider = provide(
  'homeRepositoryProvider',
  (ref) =>
    new HomeRepositoryImpl(
      ref.handle(homeApiProvider),
      ref.handle(mallApiProvider),
      new ServiceCalls(ref),
      ref.handle(cacheManagerProvider),
    ),
  { keep: 'app' },
);
