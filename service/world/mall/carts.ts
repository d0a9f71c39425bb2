/*
 * Keeps what people want to buy as lines of bare identifiers and looks up product and variant anew
 * at each reading. So one stored list answers both `of`, with what is on sale now, and `expired`,
 * with what no longer is. `change` is where stock and limits are checked; `seed` goes past them to
 * fill the carts of a new world.
 */
import { BusinessError } from '../../business-error';
import type { Ids } from '../ids';
import { people } from '../people/people';
import { type World, worldPart } from '../world';
import { type Product, products, type Sku } from './products';

export interface CartLine {
  id: string;
  productId: string;
  skuId: string;
  count: number;
  isChecked: boolean;
}

/** A line with what it stands for; only lines of things that are still sold have that. */
export type OfferedLine = CartLine & { product: Product; sku: Sku };

const MOST_LINES = 120;
/**
 * For one variant, not for the whole cart.
 */
const MOST_PIECES = 999;

export class Carts {
  private readonly all = new Map<string, CartLine[]>();

  constructor(
    private readonly ids: Ids,
    private readonly skuOf: (line: Pick<CartLine, 'productId' | 'skuId'>) => [Product, Sku] | null,
  ) {}

  /** The newest first. */
  of(personId: string): readonly OfferedLine[] {
    // Lines that are left out here stay stored, so they show again once their product is back on
    // sale.
    return this.linesOf(personId).flatMap((line) => {
      const [product, sku] = this.skuOf(line) ?? [];
      return product?.onSale && sku ? [{ ...line, product, sku }] : [];
    });
  }

  /** What somebody once wanted and can't buy any more. */
  expired(personId: string): readonly (CartLine & { product: Product })[] {
    return this.linesOf(personId).flatMap((line) => {
      const [product] = this.skuOf(line) ?? [];
      // A line whose product or variant can't be found at all appears neither here nor in `of`.
      return product && !product.onSale ? [{ ...line, product }] : [];
    });
  }

  /** Puts so many more into the cart, or takes some out. Answers how many there are then. */
  change(personId: string, wanted: Pick<CartLine, 'productId' | 'skuId'>, more: number): number {
    const lines = this.linesOf(personId);
    // The variant's id alone tells whether there is a line already.
    const line = lines.find(({ skuId }) => skuId === wanted.skuId);
    const [product, sku] = this.skuOf(wanted) ?? [];
    // This comes before the count, so even taking pieces out fails once a product is off sale;
    // such lines go through `remove`.
    if (!product?.onSale || !sku) throw new BusinessError('404', '商品已下架');
    const count = (line?.count ?? 0) + more;
    // The whole count is held against the stock: with 3 in the cart and 4 in stock, 2 more make 5
    // and fail. Taking out skips this, so somebody with 5 can go down to 4 although only 3 are
    // left.
    if (more > 0 && count > sku.stock) throw new BusinessError('409', '库存不足啦');
    if (count > MOST_PIECES) throw new BusinessError('409', `一件商品最多买${MOST_PIECES}件`);
    // Has to come before the other branches, so that no line is kept with 0 or fewer. With 2 in
    // the cart and 3 taken out, the count is -1, the line goes and the answer is 0.
    if (count <= 0) this.remove(personId, ({ skuId }) => skuId === wanted.skuId);
    else if (line) line.count = count;
    else if (lines.length >= MOST_LINES) throw new BusinessError('409', '购物车满啦，先清理一下吧');
    else {
      const { productId, skuId } = wanted;
      // Put in front, which is what keeps the newest first. A line that only changes its count
      // stays in its place with its tick as it was.
      this.all.set(personId, [{ id: this.ids.next(), productId, skuId, count, isChecked: true }, ...lines]);
    }
    return Math.max(count, 0);
  }

  check(personId: string, lineId: string, isChecked: boolean): void {
    // An unknown line is passed over without an error.
    const line = this.linesOf(personId).find(({ id }) => id === lineId);
    if (line) line.isChecked = isChecked;
  }

  remove(personId: string, isUnwanted: (line: CartLine) => boolean): void {
    this.all.set(
      personId,
      this.linesOf(personId).filter((line) => !isUnwanted(line)),
    );
  }

  /** For the making of the world, where also things lie in carts that are no longer sold. */
  seed(personId: string, lines: readonly Omit<CartLine, 'id'>[]): void {
    // Replaces the whole cart and checks neither stock nor limits.
    this.all.set(
      personId,
      lines.map((line) => ({ ...line, id: this.ids.next() })),
    );
  }

  private linesOf(personId: string): readonly CartLine[] {
    return this.all.get(personId) ?? [];
  }
}

/** The variant that two identifiers name, with its product. */
export function offerIn(
  world: World,
  { productId, skuId }: Pick<CartLine, 'productId' | 'skuId'>,
): [Product, Sku] | null {
  const product = world.get(products).get(productId);
  // Searched only among the product's own variants, so a variant's id paired with another product
  // gives null.
  const sku = product?.skus.find(({ id }) => id === skuId);
  return product && sku ? [product, sku] : null;
}

export const carts = worldPart('carts', ({ world, random, ids }) => {
  // The lookup runs at each reading, not now, so carts follow later changes to the products.
  const all = new Carts(ids, (line) => offerIn(world, line));
  const everything = [...world.get(products).values()];
  const gone = everything.filter(({ onSale }) => !onSale);
  for (const personId of world.get(people).keys()) {
    const wanted = random.shuffled(everything).slice(0, random.int(0, 4));
    // Half of the carts get one extra thing that is off sale, so that `expired` has something to
    // show.
    const lines = [...wanted, ...(random.chance(0.5) ? [random.pick(gone)] : [])].map((product) => ({
      productId: product.id,
      skuId: random.pick(product.skus).id,
      count: random.pick([1, 1, 2]),
      isChecked: random.chance(0.6),
    }));
    all.seed(personId, lines);
  }
  return all;
});
