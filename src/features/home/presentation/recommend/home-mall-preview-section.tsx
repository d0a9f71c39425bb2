/*
 * Shows a few products in a waterfall below a header whose action calls the parent's onAll, with a
 * skeleton while they load.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { ProductWaterfall } from '@/shared/mall/product-waterfall';
import { cardOfProduct } from '../../domain/home-products';
import { HomeMallPreviewSectionSkeleton } from '../home-skeletons';
import styles from './home-mall-preview-section.module.css';
import { homeMallPreviewProvider } from './home-previews';
import { HomeSectionHeader } from './home-section-header';

/** What sells best. Where it can't be had, the page does without. */
export function HomeMallPreviewSection({ onAll }: { readonly onAll: () => void }) {
  const { status, items: products } = useWatch(homeMallPreviewProvider);
  if (status === 'loading') return <HomeMallPreviewSectionSkeleton />;
  // The status isn't asked here. A failed list without products vanishes like an empty one, and a
  // failed list that still holds products goes on showing them.
  if (products.length === 0) return null;
  return (
    <section className={styles.section}>
      <HomeSectionHeader
        title={pick('热门商品', 'Hot Goods')}
        actionText={pick('全部', 'All')}
        onAction={onAll}
      />
      <ProductWaterfall products={products} cardOf={cardOfProduct} />
    </section>
  );
}
