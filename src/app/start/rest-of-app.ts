/** The app beyond its first page: all ways through it, its main page, what lies over every page and what runs beside them. */
import type { Container } from '@/core/state/container';
import type { Ways } from '@/router/page-stack';
import { redirectEverywhere } from '../ways/redirects';
import { routeList } from '../ways/route-list';

export { MainPage } from '@/features/main/presentation/main-page';
export { SurfaceLayer } from '@/shared/media/surfaces/surface-layer';
export { NotFoundPage } from '../over-pages/not-found-page';
export { OverEveryPage } from '../over-pages/over-every-page';
export { keepRedirecting } from '../ways/redirects';
export { runServices } from './run-services';

export function allWays(container: Container): Ways {
  return { routes: routeList, redirect: (location) => redirectEverywhere(container, location) };
}
