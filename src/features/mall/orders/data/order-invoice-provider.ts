import type { MallOrderInvoiceInfoDto } from '@/core/network/api/mall/mall-order-invoice-info-dto';
import { provideAsyncFamily } from '@/core/state/provider';
import type { MallOrderDetail } from '../../shop/domain/order';
import { mallOrderDetailProvider } from './mall-order-detail-provider';
import { orderRepositoryProvider } from './order-repository';

export interface OrderInvoice {
  readonly order: MallOrderDetail;
  /** Null until one has been asked for. */
  readonly invoice: MallOrderInvoiceInfoDto | null;
}

/** An order's invoice, by the order's number; read anew whenever the order is. */
export const orderInvoiceProvider = provideAsyncFamily(
  'orderInvoiceProvider',
  async (ref, orderNumber: string): Promise<OrderInvoice> => {
    ref.watch(mallOrderDetailProvider(orderNumber), ({ data }) => data);
    const order = await ref.container.future(mallOrderDetailProvider(orderNumber));
    const id = order.orderInvoiceId.trim();
    const invoice = id ? await ref.container.read(orderRepositoryProvider).loadOrderInvoiceInfo(id) : null;
    return { order, invoice };
  },
);
