import { memo, useDeferredValue } from 'react';
import { SharedMallProductCard } from '@/shared/content-cards/shared-mall-product-card';
import type { HomeHotProduct } from '../../domain/home-products';
import { productColumns } from '../../domain/product-columns';
import styles from './product-waterfall.module.css';

/** Cards that are drawn, or left out, together. */
const CARDS_A_BLOCK = 4;

/** Products in two columns. What the next page adds is drawn between frames. */
export const ProductWaterfall = memo(function ProductWaterfall({
  products,
}: {
  readonly products: readonly HomeHotProduct[];
}) {
  const drawn = useDeferredValue(products);
  return (
    <div className={styles.columns}>
      {productColumns(drawn).map((column, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: There are always two.
        <div key={at} className={styles.column}>
          {blocksOf(column).map((block, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: A product may come again on a later page.
            <Block key={index} products={block} />
          ))}
        </div>
      ))}
    </div>
  );
});

const Block = memo(
  function Block({ products }: { readonly products: readonly HomeHotProduct[] }) {
    return (
      <div className={styles.block}>
        {products.map((product, at) => (
          <SharedMallProductCard
            // biome-ignore lint/suspicious/noArrayIndexKey: As above.
            key={`${product.id}-${at}`}
            product={{
              id: product.id,
              imageUrl: product.pic,
              title: product.name,
              fallbackTitle: product.brief,
              price: product.price,
              soldCount: product.soldNum,
            }}
          />
        ))}
      </div>
    );
  },
  (before, after) =>
    before.products.length === after.products.length &&
    before.products.every((product, at) => product === after.products[at]),
);

function blocksOf(column: readonly HomeHotProduct[]): readonly (readonly HomeHotProduct[])[] {
  const count = Math.ceil(column.length / CARDS_A_BLOCK);
  return Array.from({ length: count }, (_, at) => column.slice(at * CARDS_A_BLOCK, (at + 1) * CARDS_A_BLOCK));
}
