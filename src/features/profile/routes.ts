/*
 * Ties the profile routes to their pages. Each page is brought in by a dynamic import within a
 * function, so its code is loaded on demand and not together with this list. Followers and
 * following are two exports of one module, and the gift list is the entry that sets a redirect.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  MineFollowersRoute,
  MineFollowingRoute,
  MineGiftListRoute,
  MinePostDraftsRoute,
  MineRoute,
  UserProfileRoute,
} from '@/shared/routes/profile-routes';

/**
 * import() resolves to a whole module, so the then picks out the named component.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(MineRoute, () => import('./presentation/mine/mine-page').then((m) => m.MinePage), { tab: 3 }),
  pageRoute(UserProfileRoute, () =>
    import('./presentation/user/user-profile-page').then((m) => m.UserProfilePage),
  ),
  pageRoute(MineFollowersRoute, () =>
    import('./presentation/follows/mine-follow-list-page').then((m) => m.FollowersPage),
  ),
  pageRoute(MineFollowingRoute, () =>
    import('./presentation/follows/mine-follow-list-page').then((m) => m.FollowingPage),
  ),
  pageRoute(
    MineGiftListRoute,
    () => import('./presentation/gifts/mine-gift-list-page').then((m) => m.MineGiftListPage),
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
  pageRoute(MinePostDraftsRoute, () =>
    import('./presentation/drafts/mine-post-drafts-page').then((m) => m.MinePostDraftsPage),
  ),
];
