/*
 * Ties the mall's goods routes to their pages. Each page is imported inside its loader, so that
 * reading this table doesn't pull in the code of the pages. A static import of a page here would
 * undo that.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import {
  MallFootprintsRoute,
  MallProductCollectionRoute,
  MallProductDetailRoute,
  MallProductReviewsRoute,
} from '@/shared/routes/mall-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(
    MallProductDetailRoute,
    async () => (await import('./presentation/product/mall-product-detail-page')).MallProductDetailPage,
  ),
  pageRoute(
    MallProductReviewsRoute,
    async () => (await import('./presentation/reviews/mall-product-reviews-page')).MallProductReviewsPage,
  ),
  pageRoute(
    MallProductCollectionRoute,
    async () => (await import('./presentation/favourites/mall-collect-page')).MallCollectPage,
  ),
  pageRoute(
    MallFootprintsRoute,
    async () => (await import('./presentation/footprints/mall-footprints-page')).MallFootprintsPage,
  ),
];
