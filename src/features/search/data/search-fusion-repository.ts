/*
 * Fetches one page of results for a keyword and turns its records into Found values. A failed call
 * rejects, and the caller has to handle it.
 */
import { searchFusionApiProvider } from '@/core/network/api/search/search-fusion-api';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import type { ListPage } from '@/core/state/paged-list';
import { provide } from '@/core/state/provider';
import { type Found, foundOf, hasFurtherPage } from '../domain/found';

const SIZE = 20;
const searching = serviceCall('搜索', 'search');

export interface SearchFusionRepository {
  /** Fails with the user told. */
  search(keyword: string, current: number): Promise<ListPage<Found>>;
}

export const searchFusionRepositoryProvider = provide(
  'searchFusionRepositoryProvider',
  (ref): SearchFusionRepository => {
    const api = ref.handle(searchFusionApiProvider);
    const calls = new ServiceCalls(ref);
    return {
      async search(keyword, current) {
        const page = await calls.make(searching, () => api.page({ keyword, current, size: SIZE }));
        // Records for which foundOf gives null are dropped, so fewer than SIZE items don't mean
        // the end.
        const items = page.records.map(foundOf).filter((found) => found !== null);
        // Judged from the page as it was received, not from the items left over.
        return { items, hasMore: hasFurtherPage(page) };
      },
    };
  },
  { keep: 'app' },
);
