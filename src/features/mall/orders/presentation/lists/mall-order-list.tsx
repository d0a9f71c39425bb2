/*
 * Shows the paged orders for one query of tab and keyword. The query picks the controller, and the
 * state of that controller decides between the skeleton and the list; the drawing of an order is
 * left to `MallOrderCard`. Pulling to refresh is offered just where no keyword is set.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import type { MallOrderSummary } from '../../../shop/domain/order';
import { mallOrderListControllerProvider, type OrderQuery } from '../../data/order-lists';
import { MallOrderCard } from './mall-order-card';
import styles from './mall-order-card.module.css';
import { MallOrderListSkeleton } from './mall-order-list-skeleton';

/** The orders of a tab, or those that were searched for. */
export function MallOrderList(query: OrderQuery) {
  const list = mallOrderListControllerProvider(query);
  const orders = useHandle(list);
  // True only while nothing has been loaded yet; a later load keeps the cards on the screen.
  const isFirst = useWatch(list, ({ status, items }) => status === 'loading' && items.length === 0);
  // Another page of orders beneath this one has the same list, which may be older than the last order.
  useEffect(() => {
    // The state is read inside the effect and is no dependency. If it were, each load that ends in
    // 'ready' would start the next one.
    if (orders.state.status === 'ready') void orders.load();
  }, [orders]);
  if (isFirst) return <MallOrderListSkeleton />;
  return (
    <MvPagedList
      list={list}
      itemKey={keyOf}
      itemBuilder={card}
      expectedHeight={220}
      plainRows={styles.plain}
      canRefresh={query.keyword === ''}
      failedMessage={pick('订单加载失败，请稍后重试', 'Failed to load orders. Please try again.')}
      emptyView={
        <EmptyView
          picture={AppSvgIcon.noOrder}
          message={pick('没找到订单，试试查看全部~', 'No orders found. Try viewing all orders.')}
        />
      }
    />
  );
}

/**
 * Outside the component, this and `card` stay the same functions from render to render.
 */
const keyOf = ({ orderNumber }: MallOrderSummary) => orderNumber;
const card = (order: MallOrderSummary) => <MallOrderCard order={order} />;
