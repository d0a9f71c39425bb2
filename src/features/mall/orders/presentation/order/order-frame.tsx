/*
 * Gives the pages of an order their common shape: title, scrolling cards and a bar of buttons at
 * the foot. It watches the order's detail and hands it to two functions of the page, `children`
 * for the cards and `acts` for the buttons. Loading and failure are left to `LoadedView`, which
 * takes up the body alone.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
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
  /**
   * Off unless asked for; the cards are the same either way, only without the pull to refresh
   * around them.
   */
  readonly canRefresh?: boolean;
}

/** The page of an order, whatever state it is in. What is shown stays while it is read anew. */
export function OrderFrame({ orderNumber, title, children, acts, canRefresh = false }: OrderFrameProps) {
  const container = useContainer();
  const detail = mallOrderDetailProvider(orderNumber);
  // Watched here as well as in `LoadedView`, because the bar stands outside the body and needs the
  // order too. Until there is data it is undefined, and no bar is drawn.
  const known = useWatch(detail, ({ data }) => data);
  const bar = known && acts(known);
  // Shared by both branches below, so the cards and the space at their end don't depend on whether
  // the page can be pulled.
  const page = (order: MallOrderDetail) => (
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
        <LoadedView
          provider={detail}
          loading={<MvLoadingIndicator />}
          failedMessage={pick('订单加载失败，请稍后重试', 'Failed to load orders. Please try again.')}
        >
          {(order) =>
            canRefresh ? (
              <MvPullToRefreshHost onRefresh={() => container.refresh(detail)}>
                {page(order)}
              </MvPullToRefreshHost>
            ) : (
              page(order)
            )
          }
        </LoadedView>
      }
      bottomBar={bar && <MallOrderDetailBottomBar>{bar}</MallOrderDetailBottomBar>}
    />
  );
}

/** Buttons side by side, as wide as there is room. */
export function MallOrderDetailBottomBar({ children }: { children: ReactNode }) {
  return <div className={styles.bar}>{children}</div>;
}
