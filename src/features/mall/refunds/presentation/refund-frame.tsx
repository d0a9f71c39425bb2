/*
 * Gives pages about a single refund their scaffold, loading and failure views, and keeps them up
 * to date. The refund number selects a provider; its data feeds the title and bottom bar directly,
 * and the body through LoadedView. News about the same refund invalidates that provider, which
 * leads to a new read.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useNewsOf } from '@/shared/notifications/use-news-of';
import { MallRefundDetailRoute } from '@/shared/routes/mall-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import type { MallRefundSummary } from '../../shop/domain/refund';
import { mallRefundDetailProvider } from '../data/mall-refund-detail-provider';

export interface RefundFrameProps {
  readonly refundSn: string;
  /** Also for a refund that isn't there yet. */
  readonly title: (refund: MallRefundSummary | undefined) => string;
  readonly children: (refund: MallRefundSummary) => ReactNode;
  /**
   * Called once the refund is there, so it needs no case for undefined, unlike title.
   */
  readonly bottomBar?: (refund: MallRefundSummary) => ReactNode;
}

/** A page about one refund, which it reads itself. What is shown stays while it is read anew. */
export function RefundFrame({ refundSn, title, children, bottomBar }: RefundFrameProps) {
  const provider = mallRefundDetailProvider(refundSn);
  // Watches the data alone, not the loading status, as title and bottom bar depend on nothing
  // else.
  const refund = useWatch(provider, ({ data }) => data);
  const container = useContainer();
  useNewsOf(MallRefundDetailRoute, ({ refundId }) => {
    // News can concern other refunds; without this test, each of them would make this page read
    // its own again.
    if (refundId === refundSn) container.invalidate(provider);
  });
  return (
    <MvAppScaffold
      title={title(refund)}
      backgroundMode="mallOrder"
      backgroundColor="#f5f5f5"
      body={
        <LoadedView
          provider={provider}
          failedMessage={pick('订单加载失败，请稍后重试', 'Failed to load orders. Please try again.')}
        >
          {children}
        </LoadedView>
      }
      bottomBar={refund && bottomBar?.(refund)}
    />
  );
}
