import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  EditNicknameRoute,
  EditProfileRoute,
  MineFollowersRoute,
  MineFollowingRoute,
  MineGiftListRoute,
  MinePostDraftsRoute,
  MineRoute,
  UserProfileRoute,
} from '@/shared/routes/profile-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineRoute, () => import('./presentation/mine/mine-page').then((m) => m.MinePage), { tab: 3 }),
  pageRoute(UserProfileRoute, () =>
    import('./presentation/user/user-profile-page').then((m) => m.UserProfilePage),
  ),
  pageRoute(MineFollowersRoute, () =>
    import('./presentation/follows/follow-lists-page').then((m) => m.FollowersPage),
  ),
  pageRoute(MineFollowingRoute, () =>
    import('./presentation/follows/follow-lists-page').then((m) => m.FollowingPage),
  ),
  pageRoute(MineGiftListRoute, () =>
    import('./presentation/gifts/sent-gifts-page').then((m) => m.SentGiftsPage),
  ),
  pageRoute(MinePostDraftsRoute, () =>
    import('./presentation/drafts/post-drafts-page').then((m) => m.PostDraftsPage),
  ),
  pageRoute(EditProfileRoute, placeholder('编辑资料', 'Edit profile')),
  pageRoute(EditNicknameRoute, placeholder('修改昵称', 'Change nickname')),
];
