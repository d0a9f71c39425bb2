/*
 * Checks the settings routes against these plain paths, so a page added to or dropped from the
 * list shows up here.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: [
    '/mine/settings',
    '/mine/account-and-security',
    '/mine/account-cancellation',
    '/mine/account-management/set-password',
    '/mine/account-management/set-password/verify-code',
    '/mine/account-switching',
    '/mine/about-us',
    '/mine/edit-profile',
    '/mine/edit-profile/nickname',
  ],
});
