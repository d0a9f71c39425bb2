/*
 * Checks that the page's address opens with its query decoded: %7B%7D arrives as {}.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    [
      '/customer_service?inputMode=mall&order=%7B%7D',
      '/customer_service',
      { inputMode: 'mall', order: '{}' },
    ],
  ],
});
