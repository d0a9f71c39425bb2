import { memo, startTransition, useEffect, useState } from 'react';
import { inFrame } from '@/core/async/after-frame';
import { SharedMallProductCard } from '@/shared/content-cards/shared-mall-product-card';
import type { HomeHotProduct } from '../../domain/home-products';
import { productColumns } from '../../domain/product-columns';
import styles from './product-waterfall.module.css';

/** Cards that are drawn, or left out, together. */
const CARDS_A_BLOCK = 4;
/** They fill a screen. */
const DRAWN_AT_ONCE = 8;

/** Products in two columns. The first ones are there at once; the others, and each further page, come a few a frame. */
export const ProductWaterfall = memo(function ProductWaterfall({
  products,
}: {
  readonly products: readonly HomeHotProduct[];
}) {
  const [drawn, setDrawn] = useState(DRAWN_AT_ONCE);
  const { length } = products;
  useEffect(() => {
    // A list that begins anew has its next page drawn like any other.
    if (drawn >= length) return setDrawn(Math.max(length, DRAWN_AT_ONCE));
    return inFrame(() => startTransition(() => setDrawn((count) => count + CARDS_A_BLOCK)));
  }, [drawn, length]);
  return (
    <div className={styles.columns}>
      {productColumns(products.slice(0, drawn)).map((column, at) => (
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
