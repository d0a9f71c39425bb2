/*
 * Checks which paths the profile routes open, with which parameters, and which they refuse.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

// The 19-digit id is longer than a number can hold exactly, so it comes through whole only as a
// string.
testRoutes(routes, {
  plain: ['/mine', '/mine/post-drafts'],
  opens: [
    ['/user-profile', '/user-profile', {}],
    ['/user-profile?user-id=1234567890123456789', '/user-profile', { userId: '1234567890123456789' }],
    ['/mine/followers?user-id=', '/mine/followers', { userId: '' }],
    ['/mine/following?user-id=7', '/mine/following', { userId: '7' }],
    ['/mine/gifts?user-id=7', '/mine/gifts', { userId: '7' }],
  ],
  refuses: ['/mine/followers', '/mine/gifts'],
});
