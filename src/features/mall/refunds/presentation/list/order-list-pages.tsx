/** The page of all orders, put together where refunds are known, too. */
import { MallOrderPage } from '../../../orders/presentation/lists/mall-order-page';
import { MallRefundList } from './mall-refund-list';

export const OrdersPage = () => <MallOrderPage initialTab="all" RefundList={MallRefundList} />;
export const AfterSalesPage = () => <MallOrderPage initialTab="afterSales" RefundList={MallRefundList} />;
