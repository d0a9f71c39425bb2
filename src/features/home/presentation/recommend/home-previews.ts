/** What the Recommend tab shows. It is read while the splash is shown and then kept, so that the tab is there at once. */
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { type ListPage, PagedList, type PagedListState, type Watching } from '@/core/state/paged-list';
import { provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { homeRepositoryProvider } from '../../data/home-repository';
import type { HomeHotProduct } from '../../domain/home-products';
import type { IndexImg } from '../../domain/index-img';
import type { HomeLiveRoom } from '../live/hot-live-rooms';

/**
 * Both the size asked for and the length to which answers are cut.
 */
const SHOWN = 4;
const REFRESH_MS = 5 * 60_000;
const kept = { keep: 'app' } as const;

/**
 * Turns each version of a list into a complete page. With hasMore false there is no second page to
 * ask for, which is what lets readPage below reject.
 */
async function* onePage<T>(versions: AsyncIterable<readonly T[]>): AsyncGenerator<ListPage<T>, void, void> {
  for await (const items of versions) yield { items, hasMore: false };
}

/**
 * Takes the list out of each answer and cuts it, whatever size the answer came in: 10 records give
 * the first 4, and 3 records give all 3.
 */
async function* few<A, T>(versions: AsyncIterable<A>, take: (answer: A) => readonly T[]) {
  for await (const answer of versions) yield take(answer).slice(0, SHOWN);
}

/** Whoever comes back after a while finds what is on now. What is still fresh isn't asked for again. */
abstract class Preview<T> extends PagedList<T> {
  /**
   * PagedList wants this method, but no page made by onePage announces another. A rejection makes
   * a stray call show up as an error, where an empty page would hide it.
   */
  protected override readPage(): Promise<ListPage<T>> {
    return Promise.reject(new Error('A preview has a single page'));
  }

  protected override build(): PagedListState<T> {
    // Acts only when the value is true, so going to the background loads nothing. Called without
    // true, load isn't forced and may keep what is fresh.
    this.ref.listen(inForegroundProvider, (isInFront) => isInFront && void this.load());
    return super.build();
  }
}

/**
 * Passes on all the banners, without the cut to SHOWN that the other two previews make.
 */
class Banners extends Preview<IndexImg> {
  protected override readonly failure = '首页轮播图加载失败';
  protected override watchFirstPage(how: Watching) {
    return onePage(this.ref.handle(homeRepositoryProvider).watchIndexImgs(how));
  }
}

class HotLivePreview extends Preview<HomeLiveRoom> {
  protected override readonly failure = '首页直播预览加载失败';
  protected override build(): PagedListState<HomeLiveRoom> {
    // A catalog refresh forces the load, unlike a return to the foreground. The foreground
    // listener is added in super.build(), so that call has to stay.
    this.ref.listen(liveRoomCatalogRefreshProvider, () => void this.load(true));
    return super.build();
  }

  protected override watchFirstPage(how: Watching) {
    const rooms = this.ref.handle(homeRepositoryProvider).watchHomeLiveRooms({ size: SHOWN, ...how });
    return onePage(few(rooms, ({ records }) => records));
  }
}

class MallPreview extends Preview<HomeHotProduct> {
  protected override readonly failure = '首页商品预览加载失败';
  private userId: string | null = null;

  protected override build(): PagedListState<HomeHotProduct> {
    // Goes into the field before super.build(), since watchFirstPage takes it from there. Because
    // it is watched, a change of user builds the preview anew.
    this.userId = this.ref.watch(currentUserIdProvider);
    return super.build();
  }

  protected override watchFirstPage(how: Watching) {
    const { userId } = this;
    // Asks for 4 products and a refresh interval of five minutes; `how` comes last, so its keys
    // win over these.
    const products = this.ref
      .handle(homeRepositoryProvider)
      .watchHomeHotSalesProducts({ size: SHOWN, userId, refreshInterval: REFRESH_MS, ...how });
    return onePage(few(products, (page) => page.products));
  }
}

export const homeBannersProvider = provideController('homeBannersProvider', () => new Banners(), kept);
export const homeHotLivePreviewProvider = provideController(
  'homeHotLivePreviewProvider',
  () => new HotLivePreview(),
  kept,
);
export const homeMallPreviewProvider = provideController(
  'homeMallPreviewProvider',
  () => new MallPreview(),
  kept,
);
