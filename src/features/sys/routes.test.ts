/*
 * Checks that title and config-key arrive decoded, and that an address without the key is refused.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    [
      '/sys/rich-text?title=%E5%8D%8F%E8%AE%AE&config-key=K',
      '/sys/rich-text',
      { title: '协议', configKey: 'K' },
    ],
  ],
  refuses: ['/sys/rich-text?title=a'],
});
