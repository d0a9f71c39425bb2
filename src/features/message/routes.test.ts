/*
 * Checks which pattern and parameters the message paths resolve to. The encoded `a%2Fb` has to
 * stay one segment and arrive as `a/b`.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: ['/message'],
  opens: [
    [
      '/message/notifications/INTERACTION?interaction-type=like',
      '/message/notifications/:category',
      { category: 'INTERACTION', interactionType: 'like' },
    ],
    [
      '/message/notifications/SYSTEM/a%2Fb',
      '/message/notifications/:category/:notificationId',
      { category: 'SYSTEM', notificationId: 'a/b' },
    ],
  ],
});
