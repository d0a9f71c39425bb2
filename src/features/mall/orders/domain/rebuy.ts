/** Turns something that was bought once into something to buy now. */
import type { MallShippingAddress } from '../../shop/domain/address';
import type { MallBuyNowDraft } from '../../shop/domain/confirmation';
import type { MallOrderDetail, MallOrderDetailAddress, MallOrderDetailLine } from '../../shop/domain/order';
import type { MallProductDetailPageData, MallProductSkuChoice } from '../../shop/domain/product';

type Product = Pick<MallProductDetailPageData, 'prodId' | 'shopId' | 'selectedSkuId' | 'skuChoices' | 'mold'>;

/**
 * Compared with the product's mold, while the two below are values of dvyType. They matter only
 * when the order's own dvyType is below 1.
 */
const VIRTUAL = 1;
const SENT = 1;
const NOTHING_TO_SEND = 3;

export const rebuyLineOf = ({ orderItemDtos }: MallOrderDetail) =>
  orderItemDtos.find(({ prodId }) => prodId.trim() !== '') ?? null;

/** Null when there is nothing left of the product. */
export function buildRebuyDraft(
  order: MallOrderDetail,
  line: MallOrderDetailLine,
  product: Product,
): MallBuyNowDraft | null {
  if (!product.prodId.trim() || !product.shopId.trim()) return null;
  // May be undefined or sold out. Either way the first variant in stock takes its place, and a
  // product with none in stock gives null.
  const same = pickRebuySkuChoice(line, product);
  const choice = same && same.stock > 0 ? same : product.skuChoices.find(({ stock }) => stock > 0);
  if (!choice) return null;
  // The quantity is held between 1 and the stock: 5 bought with 3 in stock gives 3, and a
  // prodCount of 0 gives 1. The stock is above 0 here, so the lower bound cannot exceed it.
  return {
    prodId: product.prodId,
    shopId: product.shopId,
    skuId: choice.skuId,
    quantity: Math.max(Math.min(choice.stock, line.prodCount), 1),
    remarks: order.remarks.trim(),
    stationId: order.stationId,
    dvyType: order.dvyType >= 1 ? order.dvyType : product.mold === VIRTUAL ? NOTHING_TO_SEND : SENT,
  };
}

/** The variant that was bought: by its number, else by its name, else the usual one. */
function pickRebuySkuChoice(
  { skuId, properties }: Pick<MallOrderDetailLine, 'skuId' | 'properties'>,
  { skuChoices, selectedSkuId }: Pick<Product, 'skuChoices' | 'selectedSkuId'>,
): MallProductSkuChoice | undefined {
  const withId = (id: string) => skuChoices.find((choice) => choice.skuId === id.trim());
  const label = normalizeSkuText(extractOrderSkuLabel(properties));
  // An id that is not found falls through to the label, and a label that is not found to the usual
  // variant. The first variant is used only if selectedSkuId is blank; an id there that matches
  // nothing gives undefined, which buildRebuyDraft handles.
  return (
    (skuId.trim() ? withId(skuId) : undefined) ??
    (label ? skuChoices.find((choice) => normalizeSkuText(choice.label) === label) : undefined) ??
    (selectedSkuId.trim() ? withId(selectedSkuId) : skuChoices[0])
  );
}

/** 颜色:红色;尺码:XL is 红色/XL. */
function extractOrderSkuLabel(properties: string): string {
  const onlyValue = (piece: string) => {
    // The last colon counts, so a:b:XL gives XL. A piece that begins with its only colon, or ends
    // with a colon, is kept whole, as there is no name or no value to part.
    const colon = piece.lastIndexOf(':');
    return (colon > 0 && colon < piece.length - 1 ? piece.slice(colon + 1) : piece).trim();
  };
  return properties
    .split(/[/;]/)
    .map((piece) => onlyValue(piece.trim()))
    .filter(Boolean)
    .join('/');
}

/**
 * Both sides of the comparison pass through here, so "红色 ／ XL" equals "红色/XL".
 */
const normalizeSkuText = (text: string) => text.replace(/\s+/g, '').replaceAll('／', '/');

/** So much of an address must agree for it to be the one that the order went to. */
const ENOUGH = 3;

/** Where the order went, if that is still among the user's addresses; else the usual one. */
export function resolveRebuyAddress(
  addresses: readonly MallShippingAddress[],
  { userAddrDto: wanted }: Pick<MallOrderDetail, 'userAddrDto'>,
): MallShippingAddress | null {
  // Sorts a copy, so the caller's list keeps its order. The highest commonAddr comes first, which
  // makes index 0 the usual address.
  const inOrder = addresses.toSorted((a, b) => b.commonAddr - a.commonAddr);
  const scores = inOrder.map((address) => (wanted ? scoreAddressMatch(address, wanted) : 0));
  // For an empty list this is -Infinity, so index 0 is read, finds nothing, and the result is
  // null.
  const best = Math.max(...scores);
  // The first of equal scores wins, so a tie goes to the address nearer the usual one.
  return inOrder[best >= ENOUGH ? scores.indexOf(best) : 0] ?? null;
}

/**
 * Name counts 1, mobile 2, street 2 and the whole address 3. The whole address alone is enough,
 * and so are name and mobile (1 + 2) or name and street, but a street alone stays at 2. A blank
 * name or mobile scores nothing.
 */
function scoreAddressMatch(stored: MallShippingAddress, ordered: MallOrderDetailAddress): number {
  const isSame = (key: 'receiver' | 'mobile') =>
    stored[key].trim() !== '' && stored[key].trim() === ordered[key].trim();
  const whole = ({ province, city, area, addr }: MallOrderDetailAddress | MallShippingAddress) =>
    normalizeAddressText(province + city + area + addr);
  return (
    (isSame('receiver') ? 1 : 0) +
    (isSame('mobile') ? 2 : 0) +
    (normalizeAddressText(stored.addr) === normalizeAddressText(ordered.addr) ? 2 : 0) +
    (whole(stored) === whole(ordered) ? 3 : 0)
  );
}

/**
 * Removes spaces, hyphens and commas of both widths and narrows the brackets, so "和平里 2号" equals
 * "和平里2号".
 */
const normalizeAddressText = (text: string) =>
  text
    .replace(/[\s,，-]/g, '')
    .replaceAll('（', '(')
    .replaceAll('）', ')');
