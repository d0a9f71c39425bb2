/*
 * Checks that the rank page's address takes "monthly" as a period but drops it in capitals and
 * still opens the page.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    ['/live/fan-club/platform-rank?period=monthly', '/live/fan-club/platform-rank', { period: 'monthly' }],
    ['/live/fan-club/platform-rank?period=MONTHLY', '/live/fan-club/platform-rank', {}],
  ],
});
