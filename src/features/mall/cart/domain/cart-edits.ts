/**
 * What the user has changed in the cart and the service hasn't said yet, and the cart as it looks with that. An edit says
 * how something is, not what was done to it, so that it does no harm to a cart that has it already.
 */
import { boughtOf, type MallCartLine, type MallShoppingCart } from '../../shop/domain/cart';

export type CartEdit =
  | { readonly kind: 'quantity'; readonly basketId: string; readonly quantity: number }
  | { readonly kind: 'check'; readonly basketIds: readonly string[]; readonly checked: boolean }
  | { readonly kind: 'removal'; readonly basketIds: readonly string[] };

/** Where what is bought has changed, the sums are those of the lines: only the service knows what is taken off. */
export function cartWith(edits: readonly CartEdit[], cart: MallShoppingCart): MallShoppingCart {
  if (edits.length === 0) return cart;
  const lines = edits.reduce(applied, cart.lines);
  const [bought, before] = [boughtOf(lines), boughtOf(cart.lines)];
  const isSame = bought.length === before.length && bought.every((line, at) => line === before[at]);
  if (isSame) return { ...cart, lines };
  const cents = bought.reduce(
    (sum, { unitPrice, quantity }) => sum + Math.round(unitPrice * 100) * quantity,
    0,
  );
  return { lines, finalAmount: cents / 100, reduceAmount: 0, checkedCount: bought.length };
}

function applied(lines: readonly MallCartLine[], edit: CartEdit): readonly MallCartLine[] {
  if (edit.kind === 'removal') return lines.filter(({ basketId }) => !edit.basketIds.includes(basketId));
  return lines.map((line) => {
    if (edit.kind === 'check')
      return edit.basketIds.includes(line.basketId) ? { ...line, checked: edit.checked } : line;
    return edit.basketId === line.basketId ? { ...line, quantity: edit.quantity } : line;
  });
}

const MOST_PIECES = 999;

/** A stock of 0 says that nobody knows it. */
export const mallCartLineMaxPurchasableQty = ({ stock }: Pick<MallCartLine, 'stock'>) =>
  stock > 0 ? Math.min(stock, MOST_PIECES) : MOST_PIECES;

/** A combination is bought as a whole. */
export const linesCheckedWith = (line: MallCartLine, { lines }: MallShoppingCart) =>
  line.comboId === '0'
    ? [line]
    : lines.filter(({ shopId, comboId }) => shopId === line.shopId && comboId === line.comboId);

/** How many different things there are, however many of each. */
export const differentThingsIn = ({ lines }: MallShoppingCart) =>
  new Set(lines.map(({ prodId, skuId }) => `${prodId}_${skuId}`)).size;
