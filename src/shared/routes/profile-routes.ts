/*
 * Declares the profile, its lists and the pages that edit it. The three lists need a user id in
 * the query, while the profile itself opens without one, so its page must handle the absence.
 */
import { needed, query } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

const ofUser = { userId: needed('user-id') };
export const MineRoute = typedRoute('/mine');
export const UserProfileRoute = typedRoute('/user-profile', { userId: query('user-id') });
export const MineFollowersRoute = typedRoute('/mine/followers', ofUser);
export const MineFollowingRoute = typedRoute('/mine/following', ofUser);
export const MineGiftListRoute = typedRoute('/mine/gifts', ofUser);
export const MinePostDraftsRoute = typedRoute('/mine/post-drafts');
export const EditProfileRoute = typedRoute('/mine/edit-profile');
export const EditNicknameRoute = typedRoute('/mine/edit-profile/nickname');
