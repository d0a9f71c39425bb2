/*
 * Answers two shared ports with what the orders feature knows: the summary of one order and a page
 * of the order list. The data modules are named through dynamic imports, so they aren't loaded
 * along with this table.
 */
import { readOrderPageProvider, readOrderSummaryProvider } from '@/shared/ports/mall';
import { answer } from '@/shared/ports/port';
import { mallOrderTabs, toOrderListSummary } from '../shop/domain/order';

const detail = () => import('./data/mall-order-detail-provider');

export const connections = [
  answer(
    readOrderSummaryProvider,
    detail,
    ({ mallOrderDetailProvider }, { container }) =>
      async (orderId) =>
        toOrderListSummary(await container.ask(mallOrderDetailProvider(orderId))),
  ),
  answer(
    readOrderPageProvider,
    () => import('./data/order-repository'),
    ({ orderRepositoryProvider }, { container }) =>
      async (page, keyword) => {
        const orders = container.read(orderRepositoryProvider);
        const { records, pages } = await orders.loadOrderPage(page, mallOrderTabs.all, keyword);
        // With 3 pages in all, page 2 has more and page 3 hasn't.
        return { items: records, hasMore: page < pages };
      },
  ),
];
