import { readOrderSummaryProvider } from '@/shared/ports/mall';
import { answer } from '@/shared/ports/port';
import { toOrderListSummary } from '../shop/domain/order';

const detail = () => import('./data/mall-order-detail-provider');

export const connections = [
  answer(
    readOrderSummaryProvider,
    detail,
    ({ mallOrderDetailProvider }, { container }) =>
      async (orderId) =>
        toOrderListSummary(await container.future(mallOrderDetailProvider(orderId))),
  ),
];
