import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { HomeMallSearchRoute, SearchRoute } from '@/shared/routes/search-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SearchRoute, placeholder('搜索', 'Search')),
  pageRoute(HomeMallSearchRoute, placeholder('商城搜索', 'Mall search')),
];
