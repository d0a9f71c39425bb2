/*
 * Shows a product's reviews under a filter bar, in a paged list, with the product's bottom bar
 * below. Two filters are in play: selected is what the user has chosen, and shown is the one whose
 * list is on the page, and the two can differ for a while. Chips and sideways throws both go
 * through the same select. The list, its state and its likes all hang on the provider for shown,
 * so they change together.
 */
import { useCallback, useMemo, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { isGuest } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { followPan } from '@/uikit/gestures/follow-pan';
import { MallProductDetailBottomBar } from '../product/mall-product-detail-bottom-bar';
import { useProductSheet } from '../product/use-product-sheet';
import { MallProductReviewItemCard } from './mall-product-review-item-card';
import { MallProductReviewsFilterBar } from './mall-product-reviews-filter-bar';
import styles from './mall-product-reviews-page.module.css';
import {
  mallProductReviewsProvider,
  type ReviewFilter,
  reviewFilters,
  reviewListProvider,
  reviewStatsProvider,
  type ShownReview,
} from './product-reviews';
import { ReviewSkeletons } from './review-skeletons';

/** Thrown sideways at least so fast, in pixels a second, the next kind of reviews is shown. */
const FAST = 240;

type ReviewsParams = PageProps<{ productId: string; stationId?: string | undefined }>;

/** All that buyers say of a product. */
export function MallProductReviewsPage({ params: { productId, stationId } }: ReviewsParams) {
  const screen = useScreen();
  const sheet = useProductSheet(productId);
  // A blank station becomes undefined, so that it asks for the same reviews as a missing one. The
  // memo keeps the same object from render to render while both params stay the same.
  const of = useMemo(
    () => ({ prodId: productId, stationId: stationId?.trim() || undefined }),
    [productId, stationId],
  );
  const { selected, shown } = useWatch(mallProductReviewsProvider(of));
  const reviews = useHandle(mallProductReviewsProvider(of));
  const stats = useWatch(reviewStatsProvider(of));
  // Looked up by shown and not by selected, so the earlier reviews stay in view until shown
  // catches up.
  const provider = reviewListProvider({ ...of, filter: shown });
  const { status, isEmpty } = useListState(provider);
  const list = useHandle(provider);
  const body = useSideways(selected, (filter) => reviews.select(filter));

  // A guest is only led to the login; the like itself takes another tap afterwards.
  const like = async (review: ShownReview) => {
    if (isGuest(screen)) await AppRouteFacade.pushLogin(screen);
    else await list.toggleReviewLike(review);
  };
  // The row callback keeps its identity across renders, yet must reach the latest like, which
  // holds the current list. The ref joins the two; a like captured directly would still go to the
  // first list after a change of filter.
  const newest = useRef(like);
  newest.current = like;
  const row = useCallback(
    (review: ShownReview) => (
      <div className={styles.row}>
        <MallProductReviewItemCard review={review} onLike={(liked) => newest.current(liked)} />
      </div>
    ),
    [],
  );
  // A failed load replaces the filter bar as well, and its action loads again. Placeholders also
  // cover an empty list while another filter is on its way, so that "No reviews yet" isn't shown
  // for a kind the user has already left.
  return (
    <MvAppScaffold
      title={pick('评价', 'Product reviews')}
      body={
        status === 'failed' ? (
          <MvStateView
            state="error"
            message={pick('加载失败，请重试', 'Could not load. Try again.')}
            onAction={() => void list.load(true)}
          />
        ) : (
          <div ref={body} className={styles.body}>
            <MallProductReviewsFilterBar
              stats={stats}
              selected={selected}
              onSelect={(filter) => reviews.select(filter)}
            />
            <div className={styles.list}>
              {status === 'loading' || (isEmpty && selected !== shown) ? (
                <ReviewSkeletons isLate={status !== 'loading'} />
              ) : (
                <MvPagedList
                  // Another kind begins at its top.
                  key={shown}
                  list={provider}
                  itemBuilder={row}
                  itemKey={(review, at) => review.prodCommId ?? String(at)}
                  expectedHeight={180}
                  canRefresh
                  emptyView={
                    <EmptyView
                      picture={AppSvgIcon.reviewEmpty}
                      message={pick('暂无评价', 'No reviews yet')}
                    />
                  }
                />
              )}
            </div>
          </div>
        )
      }
      bottomBar={<MallProductDetailBottomBar prodId={productId} sheet={sheet} />}
    />
  );
}

/**
 * Watches two derived values instead of the whole state, because the page needs no more than
 * these; the items themselves are left to the paged list.
 */
function useListState(provider: ReturnType<typeof reviewListProvider>) {
  const status = useWatch(provider, (state) => state.status);
  const isEmpty = useWatch(provider, ({ items }) => items.length === 0);
  return { status, isEmpty };
}

/** Lets a throw to either side choose the next kind of reviews, or the one before. */
function useSideways(selected: ReviewFilter, select: (filter: ReviewFilter) => void) {
  // The callback below has no dependencies, so React doesn't detach and attach the gesture on each
  // render. The end of a pan reads the current filter through this ref, where a captured one would
  // stay at that of the first render.
  const newest = useRef({ selected, select });
  newest.current = { selected, select };
  return useCallback((element: HTMLElement | null) => {
    if (!element) return undefined;
    return followPan(element, {
      axis: 'x',
      move: () => {},
      end: ({ x }) => {
        // A throw at -300 leads to the next kind and one at 300 to the one before, while 200 is
        // too slow and changes nothing.
        if (Math.abs(x) < FAST) return;
        // Beyond either end the index finds undefined, so the kinds don't wrap around. The test is
        // for undefined and not for falsy, because 0 is a filter too.
        const next = reviewFilters[reviewFilters.indexOf(newest.current.selected) + (x < 0 ? 1 : -1)];
        if (next !== undefined) newest.current.select(next);
      },
    });
  }, []);
}
