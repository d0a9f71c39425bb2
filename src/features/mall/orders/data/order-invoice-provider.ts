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

/** The invoice of an order; read anew whenever the order is. */
export const orderInvoiceProvider = provideAsyncFamily(
  'orderInvoiceProvider',
  (ref, { orderNumber, invoiceId }: { readonly orderNumber: string; readonly invoiceId: string }) => {
    ref.watch(mallOrderDetailProvider(orderNumber), ({ data }) => data);
    return ref.container.read(orderRepositoryProvider).loadOrderInvoiceInfo(invoiceId);
  },
  { of: 'account' },
);
