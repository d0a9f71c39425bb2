/*
 * Expects two wallet paths to open and a longer one to be refused.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  plain: ['/mine/wallet', '/mine/wallet/transactions'],
  refuses: ['/mine/wallet/more'],
});
