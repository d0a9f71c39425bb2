import { type PageRoute, pageRoute } from '@/router/page-route';
import { MineLevelCenterRoute, MineLevelRulesRoute } from '@/shared/routes/level-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(
    MineLevelCenterRoute,
    async () => (await import('./presentation/mine-level-center-page')).MineLevelCenterPage,
  ),
  pageRoute(
    MineLevelRulesRoute,
    async () => (await import('./presentation/mine-level-rules-page')).MineLevelRulesPage,
  ),
];
