/*
 * Ties the address of the platform rank to its page, which is imported only when the route asks
 * for it.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { LiveFanClubPlatformRankRoute } from '@/shared/routes/live-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(LiveFanClubPlatformRankRoute, () =>
    import('./presentation/fan-club-rank/live-fan-club-platform-rank-page').then(
      (m) => m.LiveFanClubPlatformRankPage,
    ),
  ),
];
