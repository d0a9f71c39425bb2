/*
 * Draws the recommended products that close a page, under a heading of their own. They are loaded
 * once through an account-wide provider that pages share, and the component turns its state into a
 * spinner, nothing, or the waterfall of cards.
 */
import { pick } from '@/core/l10n/pick';
import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { provideAsync } from '@/core/state/provider';
import { useWatch } from '@/core/state/react-binding';
import { ProductWaterfall } from '@/shared/mall/product-waterfall';
import type { MallProductCardData } from '@/shared/mall/shared-mall-product-card';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { w } from '@/uikit/foundation/design-units';
import { goodsRepositoryProvider } from '../../data/goods-repository';
import styles from './guess-you-like-sliver.module.css';

/** What the service thinks that this user might want; the same on every page that shows it. */
const mallCartRecommendProvider = provideAsync(
  'mallCartRecommendProvider',
  (ref) => ref.handle(goodsRepositoryProvider).loadGuessYouLike(),
  { of: 'account' },
);

/** Ends the mall's pages. Without anything to recommend it takes no room. */
export function GuessYouLikeSliver() {
  const { status, data } = useWatch(mallCartRecommendProvider);
  // An empty list is truthy and goes on to the next check. Without data there is a spinner while
  // loading and nothing otherwise, so a failure here shows no error and leaves the page above it
  // undisturbed.
  if (!data)
    return (
      status === 'loading' && (
        <div className={styles.loading}>
          <MvLoadingIndicator size={16} />
        </div>
      )
    );
  // Returns before the section, so no heading stands over an empty space.
  if (data.length === 0) return null;
  return (
    <section className={styles.section}>
      <h2 className={styles.heading}>
        <MvLocalImage image={AppLocalImageEnum.youMightLike} width={w(15)} height={w(15)} />
        {pick('猜你喜欢', 'You may also like')}
      </h2>
      <ProductWaterfall products={data} cardOf={cardOf} />
    </section>
  );
}

/**
 * Kept outside the component, so the waterfall gets the same function on each render. It passes
 * the brief along as the title to fall back on and leaves the choice to the card.
 */
const cardOf = (product: MallProductListItemDto): MallProductCardData => ({
  id: product.prodId,
  imageUrl: product.pic,
  title: product.prodName,
  fallbackTitle: product.brief,
  price: product.price,
  soldCount: product.soldNum,
});
