import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { mallOrderDetailProvider } from '../../data/mall-order-detail-provider';
import { type OrderInvoice, orderInvoiceProvider } from '../../data/order-invoice-provider';
import styles from './invoice.module.css';

export interface InvoiceFrameProps {
  readonly orderNumber: string;
  readonly title: string;
  /** There is one, so that nothing is shown until it has been read. */
  readonly needsInvoice?: boolean;
  /** What scrolls, and what stands at the foot. */
  readonly children: (known: OrderInvoice) => ReactNode;
}

/** A page about an order's invoice, which it reads itself: a link brings no more than the order's number. */
export function InvoiceFrame({ orderNumber, title, needsInvoice = false, children }: InvoiceFrameProps) {
  const container = useContainer();
  const provider = orderInvoiceProvider(orderNumber);
  const { data, status } = useWatch(provider);
  const readAgain = () => {
    // It may be the order that couldn't be had.
    container.invalidate(mallOrderDetailProvider(orderNumber));
    container.invalidate(provider);
  };
  const known = needsInvoice && !data?.invoice ? undefined : data;
  return (
    <MvAppScaffold
      title={title}
      backgroundColor="#f5f5f5"
      body={
        known ? (
          <div className={styles.page}>{children(known)}</div>
        ) : (
          <MvStateView
            state={status === 'error' ? 'error' : 'loading'}
            message={
              status === 'error'
                ? pick('发票加载失败，请稍后重试', 'Failed to load the invoice. Please try again.')
                : ''
            }
            onAction={status === 'error' ? readAgain : undefined}
          />
        )
      }
    />
  );
}
