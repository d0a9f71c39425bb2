import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { MineLevelCenterRoute, MineLevelRulesRoute } from '@/shared/routes/level-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineLevelCenterRoute, placeholder('等级中心', 'Level centre')),
  pageRoute(MineLevelRulesRoute, placeholder('等级规则', 'Level rules')),
];
