import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import type { MallOrderDetail } from '../../../shop/domain/order';
import { mallOrderDetailProvider } from '../../data/mall-order-detail-provider';
import styles from './order-frame.module.css';

export interface OrderFrameProps {
  readonly orderNumber: string;
  readonly title: string;
  /** The cards, from top to bottom. */
  readonly children: (order: MallOrderDetail) => ReactNode;
  /** What can be done, at the foot. */
  readonly acts: (order: MallOrderDetail) => ReactNode;
  readonly canRefresh?: boolean;
}

/** The page of an order, whatever state it is in. What is shown stays while it is read anew. */
export function OrderFrame({ orderNumber, title, children, acts, canRefresh = false }: OrderFrameProps) {
  const container = useContainer();
  const detail = mallOrderDetailProvider(orderNumber);
  const { status, data: order } = useWatch(detail);
  const refresh = () => container.refresh(detail).catch(() => {});
  const bar = order && acts(order);
  const page = order && (
    <MvScrollView>
      {children(order)}
      <div className={styles.end} />
    </MvScrollView>
  );
  return (
    <MvAppScaffold
      title={title}
      backgroundMode="mallOrder"
      backgroundColor="#f5f5f5"
      body={
        page ? (
          canRefresh ? (
            <MvPullToRefreshHost onRefresh={refresh}>{page}</MvPullToRefreshHost>
          ) : (
            page
          )
        ) : status === 'error' ? (
          <MvStateView
            state="error"
            message={pick('订单加载失败，请稍后重试', 'Failed to load orders. Please try again.')}
            onAction={refresh}
          />
        ) : (
          <div className={styles.loading}>
            <MvLoadingIndicator />
          </div>
        )
      }
      bottomBar={bar && <MallOrderDetailBottomBar>{bar}</MallOrderDetailBottomBar>}
    />
  );
}

/** Buttons side by side, as wide as there is room. */
export function MallOrderDetailBottomBar({ children }: { children: ReactNode }) {
  return <div className={styles.bar}>{children}</div>;
}
