/*
 * Gives sample addresses with the route pattern and parameters that each should yield.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    ['/mine/level-center?tab=anchor', '/mine/level-center', { tab: 'anchor' }],
    ['/mine/level-rules/user', '/mine/level-rules/:kind', { kind: 'user' }],
  ],
});
