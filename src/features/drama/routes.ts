import { type PageRoute, pageRoute } from '@/router/page-route';
import { DramaDetailRoute, DramaHomeRoute, DramaPlayerRoute } from '@/shared/routes/drama-routes';
import { DramaPlayerFrame } from './presentation/player/drama-player-frame';

export const routes: readonly PageRoute[] = [
  pageRoute(DramaHomeRoute, () => import('./presentation/drama-home-page').then((m) => m.DramaHomePage)),
  pageRoute(DramaDetailRoute, () =>
    import('./presentation/detail/drama-detail-page').then((m) => m.DramaDetailPage),
  ),
  pageRoute(
    DramaPlayerRoute,
    () => import('./presentation/player/drama-player-page').then((m) => m.DramaPlayerPage),
    { ground: 'clear', frame: DramaPlayerFrame },
  ),
];
