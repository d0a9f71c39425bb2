import { memo, type ReactNode, startTransition, useEffect, useState } from 'react';
import { inFrame } from '@/core/async/after-frame';
import { productColumns } from './product-columns';
import styles from './product-waterfall.module.css';
import { type MallProductCardData, SharedMallProductCard } from './shared-mall-product-card';

/** Cards that are drawn, or left out, together. */
const CARDS_A_BLOCK = 4;
/** They fill a screen. */
const DRAWN_AT_ONCE = 8;

interface ProductWaterfallProps<P> {
  readonly products: readonly P[];
  /** What the card of a product shows. Give the same function each time, or all are drawn again. */
  readonly cardOf: (product: P) => MallProductCardData;
}

/** Products in two columns. The first ones are there at once; the others, and each further page, come a few a frame. */
export const ProductWaterfall = memo(function ProductWaterfall<P>({
  products,
  cardOf,
}: ProductWaterfallProps<P>) {
  const [drawn, setDrawn] = useState(DRAWN_AT_ONCE);
  const { length } = products;
  useEffect(() => {
    // A list that begins anew has its next page drawn like any other.
    if (drawn >= length) return setDrawn(Math.max(length, DRAWN_AT_ONCE));
    return inFrame(() => startTransition(() => setDrawn((count) => count + CARDS_A_BLOCK)));
  }, [drawn, length]);
  return (
    <div className={styles.columns}>
      {productColumns(products.slice(0, drawn), cardOf).map((column, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: There are always two.
        <div key={at} className={styles.column}>
          {blocksOf(column).map((block, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: A product may come again on a later page.
            <Block key={index} products={block} cardOf={cardOf} />
          ))}
        </div>
      ))}
    </div>
  );
}) as <P>(props: ProductWaterfallProps<P>) => ReactNode;

const Block = memo(
  function Block<P>({ products, cardOf }: ProductWaterfallProps<P>) {
    return (
      <div className={styles.block}>
        {products.map(cardOf).map((card, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: As above.
          <SharedMallProductCard key={`${card.id}-${at}`} product={card} />
        ))}
      </div>
    );
  },
  (before, after) =>
    before.cardOf === after.cardOf &&
    before.products.length === after.products.length &&
    before.products.every((product, at) => product === after.products[at]),
) as <P>(props: ProductWaterfallProps<P>) => ReactNode;

function blocksOf<P>(column: readonly P[]): readonly (readonly P[])[] {
  const count = Math.ceil(column.length / CARDS_A_BLOCK);
  return Array.from({ length: count }, (_, at) => column.slice(at * CARDS_A_BLOCK, (at + 1) * CARDS_A_BLOCK));
}
