import type { HomeLiveRoomDto } from '@/core/network/api/home/home-api';
import {
  type ListPage,
  listPage,
  PagedList,
  type PagedListState,
  type Watching,
} from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { homeHotLiveGridRefreshProvider } from '@/shared/shell/reselect-refresh';
import { homeRepositoryProvider } from '../../data/home-repository';

export type HomeLiveRoom = HomeLiveRoomDto;

const ROOMS_A_PAGE = 20;
/** Whoever comes back to a type soon finds its rooms as they were left. */
const GRACE_MS = 60_000;

/** The living rooms of one type, or the hottest of all. */
class HotLiveRooms extends PagedList<HomeLiveRoom> {
  protected override readonly failure = '热门直播加载失败';
  protected override readonly emptiesAtOnce = false;
  /** Somebody hotter may have moved a room on to the next page. */
  protected override keyOf = ({ roomId }: HomeLiveRoom) => roomId;

  constructor(private readonly category: number | null) {
    super();
  }

  protected override build(): PagedListState<HomeLiveRoom> {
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

  protected override async *watchFirstPage(how: Watching): AsyncGenerator<ListPage<HomeLiveRoom>> {
    const pages = this.repository.watchHomeLiveRooms({ ...this.asked, ...how });
    for await (const page of pages) yield listPage(page);
  }

  protected override async readPage(current: number) {
    return listPage(await this.repository.getHomeLiveRooms({ ...this.asked, current }));
  }

  private get asked() {
    return { size: ROOMS_A_PAGE, category: this.category ?? undefined };
  }

  private get repository() {
    return this.ref.handle(homeRepositoryProvider);
  }
}

export const hotLiveRoomsProvider = provideControllerFamily(
  'hotLiveRoomsProvider',
  (category: number | null) => new HotLiveRooms(category),
  { grace: GRACE_MS },
);
