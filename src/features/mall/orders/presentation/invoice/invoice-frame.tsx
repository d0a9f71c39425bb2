/*
 * Loads an order, then its invoice if it has one, and hands both to the page's children inside the
 * scaffold. The reads are nested because the invoice is asked for with an id that only the loaded
 * order brings. The children run once everything is there, so they need no loading or failure view
 * of their own.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { mallOrderDetailProvider } from '../../data/mall-order-detail-provider';
import { type OrderInvoice, orderInvoiceProvider } from '../../data/order-invoice-provider';
import styles from './invoice.module.css';

export interface InvoiceFrameProps {
  readonly orderNumber: string;
  readonly title: string;
  /** What scrolls, and what stands at the foot. */
  readonly children: (known: OrderInvoice) => ReactNode;
}

/** A page about an order's invoice, which it reads itself: a link brings no more than the order's number. */
export function InvoiceFrame({ orderNumber, title, children }: InvoiceFrameProps) {
  const failedMessage = pick('发票加载失败，请稍后重试', 'Failed to load the invoice. Please try again.');
  const page = (known: OrderInvoice) => <div className={styles.page}>{children(known)}</div>;
  return (
    <MvAppScaffold
      title={title}
      backgroundColor="#f5f5f5"
      body={
        <LoadedView provider={mallOrderDetailProvider(orderNumber)} failedMessage={failedMessage}>
          {(order) => {
            const invoiceId = order.orderInvoiceId.trim();
            // A blank id, spaces included, means that there is no invoice. The children then get
            // null and no second read is made, so they have to cope with null.
            if (!invoiceId) return page({ order, invoice: null });
            return (
              <LoadedView
                provider={orderInvoiceProvider({ orderNumber, invoiceId })}
                failedMessage={failedMessage}
              >
                {(invoice) => page({ order, invoice })}
              </LoadedView>
            );
          }}
        </LoadedView>
      }
    />
  );
}
