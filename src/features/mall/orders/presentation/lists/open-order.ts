import type { ScreenContext } from '@/router/screen-context';
import { MallOrderDetailRoute } from '@/shared/routes/mall-routes';
import type { MallOrderSummary } from '../../../shop/domain/order';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';

/** The order's page chooses its look by what is passed along, and goes on by what it reads. */
export async function openOrder(screen: ScreenContext, order: MallOrderSummary): Promise<void> {
  await screen.push(MallOrderDetailRoute.to({ orderId: order.orderNumber }, order));
  if (screen.isShown) await screen.container.read(mallOrderActionsProvider).lookAgain(order.orderNumber);
}
