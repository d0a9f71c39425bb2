import type { MallProductCardData } from './shared-mall-product-card';

type Sized = Pick<MallProductCardData, 'title' | 'soldCount'>;
export type ProductColumns<P> = readonly [left: readonly P[], right: readonly P[]];

const LONGEST_LINE = 18;
const LINE = 0.08;

/** Each product goes into the column that is the shorter one so far, as well as that can be said before any is drawn. */
export function productColumns<P>(products: readonly P[], cardOf: (product: P) => Sized): ProductColumns<P> {
  const columns: [P[], P[]] = [[], []];
  const heights: [number, number] = [0, 0];
  for (const product of products) {
    const at = heights[0] <= heights[1] ? 0 : 1;
    columns[at].push(product);
    heights[at] += estimatedHeight(cardOf(product));
  }
  return columns;
}

/** In widths of a card. */
function estimatedHeight({ title, soldCount }: Sized): number {
  const lines = title.length <= LONGEST_LINE ? 1 : 2;
  return 1.26 + LINE * lines + (Number(soldCount) > 0 ? LINE : 0);
}
