/*
 * Shows the products of one category in a scroller of its own and lets the surrounding section
 * take part in its scrolling. The category picks the feed, whose status decides between skeleton,
 * error and empty view. The scroller's element is handed up through `list`, and each scroll event
 * goes to the section first, then to the check for the next page.
 */
import type { CSSProperties, RefCallback } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { ProductWaterfall } from '@/shared/mall/product-waterfall';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { cardOfProduct } from '../../domain/home-products';
import { FeedFoot } from '../feed-foot';
import { HomeMallProductFeedSkeleton } from '../home-skeletons';
import { loadMoreNearEnd } from '../load-more-near-end';
import styles from './home-mall-category-product-list.module.css';
import { homeMallProductFeedControllerProvider } from './home-mall-product-feed-controller';

interface HomeMallCategoryProductListProps {
  /**
   * Null picks the recommended feed.
   */
  readonly categoryId: string | null;
  /**
   * May answer with a cleanup, as the section's does to take the element out of its map.
   */
  readonly list: RefCallback<HTMLElement>;
  /** Under this name the header follows the list's scrolling. */
  readonly timeline: string;
  /**
   * Runs at each scroll event, so it has to be cheap.
   */
  readonly onScroll: () => void;
}

/** The feed of one category. It begins beneath the header's shortcuts, and scrolls them away. */
export function HomeMallCategoryProductList({
  categoryId,
  list,
  timeline,
  onScroll,
}: HomeMallCategoryProductListProps) {
  const provider = homeMallProductFeedControllerProvider(categoryId);
  const feed = useHandle(provider);
  const { status, items: products } = useWatch(provider);
  // Asks from 65% of the way on: 2000 px of content in a view of 800 px leave 1200 px to scroll,
  // so from an offset of 780.
  const loadMore = loadMoreNearEnd(feed);
  // The header lies outside this scroller, so `timeline` must be among the names the section puts
  // in its `timelineScope`.
  return (
    <MvScrollView
      ref={list}
      data-feed={categoryId ?? 'recommended'}
      style={{ scrollTimeline: `${timeline} y` } as CSSProperties}
      onScroll={(event) => {
        onScroll();
        loadMore(event);
      }}
    >
      <div className={styles.underShortcuts} />
      {status === 'loading' && <HomeMallProductFeedSkeleton />}
      {status === 'failed' && (
        <div className={styles.rest}>
          <MvStateView state="error" onAction={() => void feed.load(true)} />
        </div>
      )}
      {status === 'ready' && products.length === 0 && (
        <div className={styles.rest}>
          <EmptyView message={pick('暂无商品', 'No products yet')} picture={AppSvgIcon.noProductsAvailable} />
        </div>
      )}
      <ProductWaterfall products={products} cardOf={cardOfProduct} />
      <FeedFoot feed={provider} />
    </MvScrollView>
  );
}
