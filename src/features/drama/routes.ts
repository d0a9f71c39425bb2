import { type PageRoute, pageRoute } from '@/router/page-route';
import { FilmPageFrame } from '@/shared/media/film-page-frame';
import { DramaDetailRoute, DramaHomeRoute, DramaPlayerRoute } from '@/shared/routes/drama-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(DramaHomeRoute, () => import('./presentation/drama-home-page').then((m) => m.DramaHomePage)),
  pageRoute(DramaDetailRoute, () =>
    import('./presentation/detail/drama-detail-page').then((m) => m.DramaDetailPage),
  ),
  pageRoute(
    DramaPlayerRoute,
    () => import('./presentation/player/drama-player-page').then((m) => m.DramaPlayerPage),
    { ground: 'clear', frame: FilmPageFrame },
  ),
];
