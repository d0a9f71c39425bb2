/*
 * Checks that hyphenated and camel-case query names both reach the page's arguments, and that a
 * chat address without a target user is refused.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    [
      '/private_chat?target-user-id=7&channelId=c&channel-type=x',
      '/private_chat',
      { targetUserId: '7', channelId: 'c' },
    ],
    ['/private_chat/settings?target-user-id=7', '/private_chat/settings', { targetUserId: '7' }],
  ],
  refuses: ['/private_chat'],
});
