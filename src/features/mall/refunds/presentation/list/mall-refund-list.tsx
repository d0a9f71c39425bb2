/*
 * Shows a paged list of refunds, kept apart by search keyword, and loads it again when it opens
 * with data already there. While a first load has nothing to show, a skeleton stands in; after
 * that the paged list takes over, with its own empty and failed views. The state lives in the
 * provider, so pages with the same keyword share it.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MallOrderListSkeleton } from '../../../orders/presentation/lists/mall-order-list-skeleton';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import { refundListProvider } from '../../data/refund-list';
import { MallRefundCard } from './mall-refund-card';

/** All refunds, or those that were searched for. */
export function MallRefundList({ keyword }: { keyword: string }) {
  const list = refundListProvider(keyword);
  const refunds = useHandle(list);
  // Both conditions count: loading with items in hand is a reload, and those items stay visible.
  const isFirst = useWatch(list, ({ status, items }) => status === 'loading' && items.length === 0);
  // Another page beneath this one has the same list, which may be older than the last refund.
  useEffect(() => {
    // Runs for a list that was ready beforehand; one still loading is left to finish. The effect
    // depends on the handle alone, because with the status as a dependency each finished load
    // would start another.
    if (refunds.state.status === 'ready') void refunds.load();
  }, [refunds]);
  if (isFirst) return <MallOrderListSkeleton />;
  // Refreshing is offered for the full list, where the keyword is exactly empty, and not for
  // search results.
  return (
    <MvPagedList
      list={list}
      itemKey={keyOf}
      itemBuilder={card}
      expectedHeight={240}
      canRefresh={keyword === ''}
      failedMessage={pick('订单加载失败，请稍后重试', 'Failed to load orders. Please try again.')}
      emptyView={
        <EmptyView
          picture={AppSvgIcon.noOrder}
          message={pick('暂无相关订单，去逛逛别的', 'No related orders. Browse other items')}
        />
      }
    />
  );
}

/**
 * Kept outside the component, as is the builder below, so both stay the same functions between
 * renders. Each refundSn must be unique in the list.
 */
const keyOf = ({ refundSn }: MallRefundSummary) => refundSn;
const card = (refund: MallRefundSummary) => <MallRefundCard refund={refund} />;
