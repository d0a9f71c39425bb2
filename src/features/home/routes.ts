/*
 * Gives the router the home feature's pages; the home page's module is imported when its loader
 * runs.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { HomeRoute } from '@/shared/routes/home-routes';
import { splashPageRoute } from './splash-page-route';

export const routes: readonly PageRoute[] = [
  splashPageRoute,
  pageRoute(HomeRoute, async () => (await import('./presentation/home-page')).HomePage, { tab: 0 }),
];
