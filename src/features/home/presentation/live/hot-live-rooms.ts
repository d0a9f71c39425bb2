import type { HomeLiveRoomDto } from '@/core/network/api/home/home-api';
import { provideControllerFamily } from '@/core/state/provider';
import { liveRoomCatalogRefreshProvider } from '@/shared/providers/live-room-catalog-refresh';
import { homeRepositoryProvider, type Watching } from '../../data/home-repository';
import { homeHotLiveGridRefreshProvider } from '../home-controller';
import { HomeFeed, type HomeFeedPage, type HomeFeedState } from '../home-feed';

export type HomeLiveRoom = HomeLiveRoomDto;

const ROOMS_A_PAGE = 20;
/** Whoever comes back to a type soon finds its rooms as they were left. */
const GRACE_MS = 60_000;

/** The living rooms of one type, or the hottest of all. */
class HotLiveRooms extends HomeFeed<HomeLiveRoom> {
  protected override readonly failure = '热门直播首页加载失败';
  protected override readonly furtherFailure = '热门直播加载更多失败';
  protected override readonly emptiesAtOnce = false;

  constructor(private readonly category: number | null) {
    super();
  }

  protected override build(): HomeFeedState<HomeLiveRoom> {
    this.ref.listen(liveRoomCatalogRefreshProvider, () => void this.load(true));
    this.ref.listen(homeHotLiveGridRefreshProvider, () => void this.load(true));
    return super.build();
  }

  protected override start(): void {
    // What the device has may still show a room that has closed since.
    void this.load(this.ref.container.read(liveRoomCatalogRefreshProvider).revision > 0);
  }

  override async load(forceRefresh = false): Promise<boolean> {
    const hasAnswered = await super.load(forceRefresh);
    if (hasAnswered) void this.loadMore();
    return hasAnswered;
  }

  protected override async *watchFirstPage(how: Watching): AsyncGenerator<HomeFeedPage<HomeLiveRoom>> {
    const pages = this.repository.watchHomeLiveRooms({ ...this.asked, ...how });
    for await (const page of pages) yield feedPage(page);
  }

  protected override async readPage(current: number) {
    return feedPage(await this.repository.getHomeLiveRooms({ ...this.asked, current }));
  }

  private get asked() {
    return { size: ROOMS_A_PAGE, category: this.category ?? undefined };
  }

  private get repository() {
    return this.ref.handle(homeRepositoryProvider);
  }
}

function feedPage(page: {
  readonly records: readonly HomeLiveRoom[];
  readonly total: number;
  readonly size: number;
  readonly current: number;
}): HomeFeedPage<HomeLiveRoom> {
  const { records, total, size, current } = page;
  return { items: records, current, pages: size > 0 ? Math.ceil(total / size) : 0 };
}

export const hotLiveRoomsProvider = provideControllerFamily(
  'hotLiveRoomsProvider',
  (category: number | null) => new HotLiveRooms(category),
  { grace: GRACE_MS },
);
