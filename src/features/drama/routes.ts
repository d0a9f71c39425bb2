/*
 * Binds the drama routes to their pages, whose modules are loaded by dynamic import, the detail
 * page and the player in a dark frame.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { DramaDetailRoute, DramaHomeRoute, DramaPlayerRoute } from '@/shared/routes/drama-routes';
import { DarkPageFrame } from '@/shared/scaffold/dark-page-frame';

/**
 * The modules export their pages by name, so then() picks the component out.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(DramaHomeRoute, () => import('./presentation/drama-home-page').then((m) => m.DramaHomePage)),
  pageRoute(
    DramaDetailRoute,
    () => import('./presentation/detail/drama-detail-page').then((m) => m.DramaDetailPage),
    { frame: DarkPageFrame },
  ),
  pageRoute(
    DramaPlayerRoute,
    () => import('./presentation/player/drama-player-page').then((m) => m.DramaPlayerPage),
    { ground: 'clear', frame: DarkPageFrame },
  ),
];
