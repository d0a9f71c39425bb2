/*
 * Loads a product by the id in the route and shows it, a skeleton, or one of two failures: gone
 * for good, or an error that can be retried. Once there is data, `Product` takes over and joins
 * the parts: gallery, info, reviews and details go into one scrolling body, with the buying bar
 * beneath. It holds what these parts share, namely the sheet with the chosen variant, the coupons,
 * the favourite mark and whether the toolbar is white. A choice in the sheet flows back through
 * `withSkuSelection` into the info section.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { isGuest } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MallProductReviewsRoute } from '@/shared/routes/mall-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { newOrdersProvider } from '../../../shop/domain/order-news';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { collectProducts, mallProductCollectedProvider } from '../../data/favourites';
import { isProductGone } from '../../data/goods-repository';
import { withSkuSelection } from '../../domain/product-choice';
import { showMallProductCouponSheet } from '../coupons/mall-product-coupon-sheet';
import { mallProductCouponsProvider } from '../coupons/mall-product-coupons-provider';
import { MallProductDetailBottomBar } from './mall-product-detail-bottom-bar';
import { ToolbarWithoutProduct } from './mall-product-detail-header-toolbar';
import { MallProductDetailHtmlSection } from './mall-product-detail-html-section';
import { MallProductDetailInfoSection } from './mall-product-detail-info-section';
import { mallProductDetailProvider } from './mall-product-detail-provider';
import { MallProductDetailReviewSection } from './mall-product-detail-review-section';
import { MallProductDetailSkeleton } from './mall-product-detail-skeleton';
import { MallProductDetailSliverBody } from './mall-product-detail-sliver-body';
import { MallProductDetailSliverHeader } from './mall-product-detail-sliver-header';
import { shareMallProductToWechat } from './share-product';
import { useProductSheet } from './use-product-sheet';

/** Everything about one product. */
export function MallProductDetailPage({ params: { productId } }: PageProps<{ productId: string }>) {
  const container = useContainer();
  // Its provider can set a product before its own loading has finished, so data may be here early.
  const { data, status, error } = useWatch(mallProductDetailProvider(productId));
  // Comes before the status, so a product that is there is shown whatever the status says. The
  // order matters: with the next line first, the skeleton would cover it.
  if (data) return <Product prodId={productId} product={data} />;
  if (status === 'loading') return <MvAppScaffold showAppBar={false} body={<Loading />} />;
  return (
    <MvAppScaffold
      body={
        isProductGone(error) ? (
          <EmptyView
            picture={AppSvgIcon.noProductsAvailable}
            message={pick('商品已下架', 'Product unavailable')}
          />
        ) : (
          <MvStateView
            state="error"
            message={pick('商品详情加载失败', 'Failed to load product')}
            onAction={() => container.invalidate(mallProductDetailProvider(productId))}
          />
        )
      }
    />
  );
}

/**
 * The scaffold's app bar is switched off in this state, so the toolbar laid over the skeleton
 * provides the way back.
 */
function Loading() {
  return (
    <>
      <MallProductDetailSkeleton />
      <ToolbarWithoutProduct />
    </>
  );
}

/**
 * One shared array, since a literal in the component would be a new `coupons` value on each
 * render.
 */
const NO_COUPONS: readonly [] = [];

interface ProductProps {
  readonly prodId: string;
  readonly product: MallProductDetailPageData;
}

/**
 * Apart from the page so that its hooks, among them the readings of coupons and favourite, start
 * only once there is a product.
 */
function Product({ prodId, product }: ProductProps) {
  const screen = useScreen();
  const { container } = screen;
  // Created here and given to the bottom bar too: both have to work with the same chosen variant.
  const sheet = useProductSheet(prodId);
  // False to begin with, as the page opens on its gallery, where the system's signs are light.
  const [isOnWhite, setOnWhite] = useState(false);
  const coupons = useWatch(mallProductCouponsProvider(prodId), ({ data }) => data) ?? NO_COUPONS;
  // Counts as no favourite until the answer is there, so the star starts out empty.
  const isFavourite = useWatch(mallProductCollectedProvider(prodId), ({ data }) => data) ?? false;
  // An order uses them up.
  useEffect(
    () =>
      container
        .read(newOrdersProvider)
        .listen(() => container.invalidate(mallProductCouponsProvider(prodId))),
    [container, prodId],
  );

  const [, toggleFavourite] = useOneAtATime(async () => {
    // Whoever signs in here may keep it already, and sees so then.
    if (isGuest(screen)) return AppRouteFacade.pushLogin(screen);
    // Asks for the opposite of what was shown when the tap's handler was made. If this throws,
    // nothing below runs, and no success is announced.
    await collectProducts(container, [prodId], !isFavourite);
    // Until the star says so, another tap would ask for the same.
    await container.future(mallProductCollectedProvider(prodId));
    // The user may have left during the two waits, and the words belong to this page.
    if (!screen.isShown) return;
    // Still the value from before the tap, although the provider has moved on: true means that the
    // product has just been removed.
    const words = isFavourite
      ? pick('已取消收藏', 'Removed from favorites')
      : pick('已加入收藏', 'Added to favorites');
    MvToast.show(screen, words, { type: 'success' });
  });
  // The details get two fields instead of the whole product, so a new choice, star or bar style
  // leaves the memoised section as it is. Without a single review, the body gets null in place of
  // that section.
  return (
    <MvAppScaffold
      showAppBar={false}
      systemBarStyle={isOnWhite ? 'darkContent' : 'lightContent'}
      body={
        <MallProductDetailSliverBody
          isFavourite={isFavourite}
          onFavourite={toggleFavourite}
          onShare={() => void shareMallProductToWechat(screen, product)}
          onWhite={setOnWhite}
          gallery={<MallProductDetailSliverHeader urls={product.galleryUrls} />}
          info={
            <MallProductDetailInfoSection
              product={withSkuSelection(product, sheet.chosenSkuId)}
              coupons={coupons}
              onCoupons={() => void showMallProductCouponSheet(screen, prodId, coupons)}
              onSpecification={() => void sheet.open('both')}
            />
          }
          reviews={
            product.reviewTotal >= 1 ? (
              <MallProductDetailReviewSection
                reviewTotal={product.reviewTotal}
                reviewPreviews={product.reviewPreviews}
                onTap={() => void screen.push(MallProductReviewsRoute.to({ productId: prodId }))}
              />
            ) : null
          }
          details={
            <MallProductDetailHtmlSection
              contentHtml={product.contentHtml}
              prodParameterList={product.prodParameterList}
            />
          }
        />
      }
      bottomBar={<MallProductDetailBottomBar prodId={prodId} sheet={sheet} />}
    />
  );
}
