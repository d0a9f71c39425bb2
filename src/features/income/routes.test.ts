/*
 * Runs the shared route test over this feature's routes, with their paths listed as plain.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: [
    '/mine/anchor-center',
    '/mine/partner-center',
    '/mine/clan-chief-center',
    '/mine/partner-center/transaction-detail',
    '/mine/anchor-withdraw-records',
    '/mine/anchor-withdraw',
  ],
});
