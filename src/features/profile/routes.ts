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
  pageRoute(MineRoute, placeholder('我的', 'Profile'), { tab: 3 }),
  pageRoute(UserProfileRoute, placeholder('用户主页', 'User profile')),
  pageRoute(MineFollowersRoute, placeholder('粉丝', 'Followers')),
  pageRoute(MineFollowingRoute, placeholder('关注', 'Following')),
  pageRoute(MineGiftListRoute, placeholder('礼物清单', 'Gifts')),
  pageRoute(MinePostDraftsRoute, placeholder('草稿箱', 'Drafts')),
  pageRoute(EditProfileRoute, placeholder('编辑资料', 'Edit profile')),
  pageRoute(EditNicknameRoute, placeholder('修改昵称', 'Change nickname')),
];
