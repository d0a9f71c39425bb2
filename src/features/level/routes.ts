/*
 * Ties the two level routes to their pages, both in the dark frame. Each page sits behind a
 * dynamic import, so its code is fetched only when its loader runs.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { MineLevelCenterRoute, MineLevelRulesRoute } from '@/shared/routes/level-routes';
import { DarkPageFrame } from '@/shared/scaffold/dark-page-frame';

export const routes: readonly PageRoute[] = [
  pageRoute(
    MineLevelCenterRoute,
    async () => (await import('./presentation/mine-level-center-page')).MineLevelCenterPage,
    { frame: DarkPageFrame },
  ),
  pageRoute(
    MineLevelRulesRoute,
    async () => (await import('./presentation/mine-level-rules-page')).MineLevelRulesPage,
    { frame: DarkPageFrame },
  ),
];
