import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { HomeRoute } from '@/shared/routes/home-routes';
import { splashPageRoute } from './splash-page-route';

export const routes: readonly PageRoute[] = [
  splashPageRoute,
  pageRoute(HomeRoute, placeholder('首页', 'Home'), { tab: 0 }),
];
