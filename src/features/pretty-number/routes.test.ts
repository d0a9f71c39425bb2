/*
 * Expects the feature's routes to answer to one plain path.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: ['/mine/pretty-number-store'],
});
