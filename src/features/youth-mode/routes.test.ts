/*
 * Checks the youth mode routes: which addresses open plainly, which parameters are read from an
 * address, and where a redirect ends.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: [
    '/mine/youth-mode',
    '/mine/youth-mode/password',
    '/mine/youth-mode/password/confirm',
    '/mine/youth-mode/password/unlock',
  ],
  opens: [['/youth-mode/education/player/v1', '/youth-mode/education/player/:videoId', { videoId: 'v1' }]],
  redirects: [['/youth-mode/education', '/youth-mode/education/player/:videoId']],
});
