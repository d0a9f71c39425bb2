import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  MineAnchorFanClubMemberSearchRoute,
  MineFanAssistRankRoute,
  MineFanClubDetailRoute,
  MineFanClubLevelRulesRoute,
  MineFanClubListRoute,
  MineFanClubManageRoute,
  MineFanClubOwnRoute,
} from '@/shared/routes/fan-club-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineFanClubListRoute, placeholder('我的粉丝团', 'My fan clubs')),
  pageRoute(MineFanClubDetailRoute, placeholder('粉丝团', 'Fan club')),
  pageRoute(MineFanClubLevelRulesRoute, placeholder('粉丝团等级规则', 'Fan club levels')),
  pageRoute(MineFanClubOwnRoute, placeholder('我创建的粉丝团', 'My own fan club')),
  pageRoute(MineFanClubManageRoute, placeholder('管理粉丝团', 'Manage the fan club')),
  pageRoute(MineAnchorFanClubMemberSearchRoute, placeholder('搜索成员', 'Search members')),
  pageRoute(MineFanAssistRankRoute, placeholder('粉丝助力榜', 'Fan support ranking')),
];
