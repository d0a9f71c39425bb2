import type { HomeHotProduct } from './home-products';

type Sized = Pick<HomeHotProduct, 'name' | 'soldNum'>;
export type ProductColumns<P> = readonly [left: readonly P[], right: readonly P[]];

const LONGEST_LINE = 18;
const LINE = 0.08;

/** Each product goes into the column that is the shorter one so far, as well as that can be said before any is drawn. */
export function productColumns<P extends Sized>(products: readonly P[]): ProductColumns<P> {
  const columns: [P[], P[]] = [[], []];
  const heights: [number, number] = [0, 0];
  for (const product of products) {
    const at = heights[0] <= heights[1] ? 0 : 1;
    columns[at].push(product);
    heights[at] += estimatedHeight(product);
  }
  return columns;
}

/** In widths of a card. */
function estimatedHeight({ name, soldNum }: Sized): number {
  const lines = name.length <= LONGEST_LINE ? 1 : 2;
  return 1.26 + LINE * lines + (soldNum > 0 ? LINE : 0);
}
