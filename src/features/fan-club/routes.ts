/*
 * Ties the fan club's route declarations to the pages that they open. Each page sits behind a
 * dynamic import, so its module is loaded when the route needs it and not along with this table.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  MineAnchorFanClubMemberSearchRoute,
  MineFanAssistRankRoute,
  MineFanClubDetailRoute,
  MineFanClubLevelRulesRoute,
  MineFanClubListRoute,
  MineFanClubManageRoute,
  MineFanClubOwnRoute,
} from '@/shared/routes/fan-club-routes';

/**
 * The anchor's own club page and its management page carry a redirect that asks for a signed-in
 * user; the other entries set none here. A page is picked by its export name, so renaming a
 * component means changing its entry too.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(
    MineFanClubListRoute,
    async () => (await import('./presentation/clubs/mine-fan-club-list-page')).MineFanClubListPage,
  ),
  pageRoute(
    MineFanClubDetailRoute,
    async () => (await import('./presentation/club/mine-fan-club-detail-page')).MineFanClubDetailPage,
  ),
  pageRoute(
    MineFanClubLevelRulesRoute,
    async () =>
      (await import('./presentation/manage/mine-fan-club-level-rules-page')).MineFanClubLevelRulesPage,
  ),
  pageRoute(
    MineFanClubOwnRoute,
    async () => (await import('./presentation/manage/mine-fan-club-own-page')).MineFanClubOwnPage,
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
  pageRoute(
    MineFanClubManageRoute,
    async () => (await import('./presentation/manage/mine-fan-club-manage-page')).MineFanClubManagePage,
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
  pageRoute(
    MineAnchorFanClubMemberSearchRoute,
    async () =>
      (await import('./presentation/manage/mine-anchor-fan-club-member-search-page'))
        .MineAnchorFanClubMemberSearchPage,
  ),
  pageRoute(
    MineFanAssistRankRoute,
    async () => (await import('./presentation/support-rank/mine-fan-assist-rank-page')).MineFanAssistRankPage,
  ),
];
