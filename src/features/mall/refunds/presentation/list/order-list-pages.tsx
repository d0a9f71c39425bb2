/** The page of all orders, put together where refunds are known, too. */
import { useContainer } from '@/core/state/react-binding';
import { useNewsOf } from '@/shared/notifications/use-news-of';
import { MallOrderDetailRoute, MallRefundDetailRoute } from '@/shared/routes/mall-routes';
import { mallOrderActionsProvider } from '../../../orders/data/mall-order-actions';
import { MallOrderPage, type MallOrderPageProps } from '../../../orders/presentation/lists/mall-order-page';
import { mallRefundActionsProvider } from '../../data/mall-refund-actions';
import { MallRefundList } from './mall-refund-list';

/**
 * Differs from the after-sales page in its first tab alone; the news handling and the order page
 * are shared.
 */
export const OrdersPage = () => <Lists initialTab="all" />;
export const AfterSalesPage = () => <Lists initialTab="afterSales" />;

function Lists({ initialTab }: Pick<MallOrderPageProps, 'initialTab'>) {
  const container = useContainer();
  // An order in the news is looked up again by its own id, so the whole list need not be reloaded
  // for it.
  useNewsOf(MallOrderDetailRoute, ({ orderId }) =>
    container.read(mallOrderActionsProvider).lookAgain(orderId),
  );
  useNewsOf(MallRefundDetailRoute, ({ refundId }) =>
    container.read(mallRefundActionsProvider).lookAgain(refundId),
  );
  // The refund list is handed in as a component, so the order page can show refunds without
  // importing it from here.
  return <MallOrderPage initialTab={initialTab} RefundList={MallRefundList} />;
}
