/*
 * Holds the lists behind the search page: one for each keyword, with people and things mixed as
 * the service sends them, and one of hot live rooms. The paging itself comes from PagedList; the
 * classes here say how a page is read and how an entry is told apart. The view then splits a
 * keyword's list with usersIn and resultsIn.
 */
import { listPage, PagedList, type PagedListState } from '@/core/state/paged-list';
import { provideController, provideControllerFamily } from '@/core/state/provider';
import { getHotLiveRooms, type HotLiveRoom } from '@/shared/ports/home';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { homeHotLiveGridRefreshProvider } from '@/shared/shell/reselect-refresh';
import { searchFusionRepositoryProvider } from '../../data/search-fusion-repository';
import type { Found, SearchMatchedUser, SearchMixedResult } from '../../domain/found';

/** All that a keyword finds, page by page. Each keyword has a list of its own, so no answer comes to the wrong one. */
class SearchPageController extends PagedList<Found> {
  protected override readonly failure = '融合搜索失败';
  /**
   * The kind is part of the key because ids of different kinds may be equal: 'user 7' and 'product
   * 7' are two finds.
   */
  protected override keyOf = (found: Found) =>
    `${found.kind} ${found.kind === 'user' ? found.userId : found.id}`;

  constructor(private readonly keyword: string) {
    super();
  }

  protected override readPage = (current: number) =>
    this.ref.handle(searchFusionRepositoryProvider).search(this.keyword, current);
}

export const searchPageControllerProvider = provideControllerFamily(
  'searchPageControllerProvider',
  (keyword: string) => new SearchPageController(keyword),
);

/** Each once, also when a page names somebody twice. */
export function usersIn(found: readonly Found[]): readonly SearchMatchedUser[] {
  // A Map keeps the order of first insertion, so people stay in the order found, and the first
  // entry of a person wins.
  const users = new Map<string, SearchMatchedUser>();
  for (const one of found) if (one.kind === 'user' && !users.has(one.userId)) users.set(one.userId, one);
  return [...users.values()];
}

export const resultsIn = (found: readonly Found[]): readonly SearchMixedResult[] =>
  found.filter((one) => one.kind !== 'user');

/** What there is to see before anybody has typed anything. */
class HotLives extends PagedList<HotLiveRoom> {
  protected override readonly failure = '加载热门直播失败';

  protected override build(): PagedListState<HotLiveRoom> {
    this.ref.listen(liveRoomCatalogRefreshProvider, () => void this.load(true));
    this.ref.listen(homeHotLiveGridRefreshProvider, () => void this.load(true));
    return super.build();
  }

  /**
   * The page number isn't used: each call asks for the same list, so hasMore has to be false or
   * the rooms would come again as a second page.
   */
  protected override readPage = async () => ({
    ...listPage(await getHotLiveRooms(this.ref.container)),
    hasMore: false,
  });
}

export const hotLivesProvider = provideController('searchHotLives', () => new HotLives());
