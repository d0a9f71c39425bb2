import type { ScreenContext } from '@/router/screen-context';
import { MallOrderDetailRoute } from '@/shared/routes/mall-routes';
import type { MallOrderSummary } from '../../../shop/domain/order';

/** The order's page chooses its look by what is passed along, and goes on by what it reads. */
export const openOrder = (screen: ScreenContext, order: MallOrderSummary) =>
  screen.push(MallOrderDetailRoute.to({ orderId: order.orderNumber }, order));
