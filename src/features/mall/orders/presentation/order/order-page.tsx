/*
 * Picks the page that fits an order's state and swaps it when the state changes. The summary from
 * the list decides at first, then the status that was read takes over. An expired order is kept
 * off the payment page by `expiredAt`, while `useExpiry` goes on reading until the status is no
 * longer 1.
 */
import { useState } from 'react';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useNewsOf } from '@/shared/notifications/use-news-of';
import { MallOrderDetailRoute } from '@/shared/routes/mall-routes';
import { isPaymentExpired, type MallOrderSummary, payDeadlineOf } from '../../../shop/domain/order';
import { mallOrderDetailProvider } from '../../data/mall-order-detail-provider';
import { MallOrderDetailPage } from './mall-order-detail-page';
import { MallOrderPendingPaymentPage } from './mall-order-pending-payment-page';
import {
  MallOrderPendingReceiptPage,
  MallOrderPendingShipmentPage,
  MallOrderTransactionCompleted,
} from './sent-order-pages';
import { useExpiry } from './use-expiry';

/**
 * An order's page. Opened from a list it looks as the order's state asks for, and changes with it; a link brings no state
 * along and leads to the page for all of them.
 */
export function OrderPage({
  params: { orderId },
  extra: summary,
}: PageProps<{ orderId: string }, MallOrderSummary>) {
  const container = useContainer();
  const detail = mallOrderDetailProvider(orderId);
  const read = useWatch(detail, ({ data }) => data?.status);
  // News of other orders is passed over; news of this one marks its detail as out of date.
  useNewsOf(MallOrderDetailRoute, (told) => {
    if (told.orderId === orderId) container.invalidate(detail);
  });
  // Runs on the first render only. An order whose time was already up in the list thus never
  // starts on the payment page.
  const [expiredAt, setExpiredAt] = useState(() => {
    const deadline = summary ? payDeadlineOf(summary) : null;
    return isPaymentExpired(deadline) ? deadline : null;
  });
  // Undefined without a summary, even once the detail is read, so that none of the cases below
  // applies.
  const status = summary && (read ?? summary.status);
  // Null as soon as the status is another, which ends the repeated reading.
  useExpiry(orderId, status === 1 ? expiredAt : null);
  // With status 1 and an expired deadline no case matches, and the order falls through to the
  // general page at the end.
  if (status === 1 && expiredAt === null)
    return <MallOrderPendingPaymentPage orderNumber={orderId} onExpired={setExpiredAt} />;
  if (status === 2) return <MallOrderPendingShipmentPage orderNumber={orderId} />;
  if (status === 3 || status === 4) return <MallOrderPendingReceiptPage orderNumber={orderId} />;
  if (status === 5) return <MallOrderTransactionCompleted orderNumber={orderId} />;
  return <MallOrderDetailPage orderNumber={orderId} />;
}
