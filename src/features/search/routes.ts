/*
 * Ties both search routes to loaders whose imports run only when called, so neither page's module
 * is loaded along with this list.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { HomeMallSearchRoute, SearchRoute } from '@/shared/routes/search-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SearchRoute, async () => (await import('./presentation/general/search-page')).SearchPage),
  pageRoute(
    HomeMallSearchRoute,
    async () => (await import('./presentation/mall/home-mall-search-page')).HomeMallSearchPage,
  ),
];
