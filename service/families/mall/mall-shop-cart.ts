/*
 * Answers the signed-in user's requests about the shopping cart. The cart itself lives in the
 * world's carts, found by the user's id, and the handlers keep nothing between requests. Reading
 * goes from the cart lines through byShop, which groups them under their shops, to a record for
 * each line. Writing passes ids and counts from the body on to carts. Lines that have expired are
 * listed and cleared apart from those still on offer.
 */
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { jsonParseString } from '@/core/json/json-readers';
import { del, type Family, get, post, put } from '../../endpoint';
import { type CartLine, carts, type OfferedLine } from '../../world/mall/carts';
import { totalsOf } from '../../world/mall/checkouts';
import { type Product, propertiesOf, skuNameOf } from '../../world/mall/products';
import { type Shop, shops } from '../../world/mall/shops';
import { yuan } from '../../world/money/money';

/** What is sold out can't be sent, and keeps nobody from buying the rest. */
const isBought = ({ isChecked, sku }: OfferedLine) => isChecked && sku.stock > 0;

/**
 * A line with no stock gets isDelivery false, by the same test that isBought uses to keep it out
 * of the sums.
 */
function lineRecord({ id, product, sku, count, isChecked }: OfferedLine) {
  return {
    basketId: id,
    prodId: product.id,
    prodName: product.name,
    skuId: sku.id,
    skuName: skuNameOf(sku),
    properties: propertiesOf(sku),
    pic: product.pictures[0],
    price: yuan(sku.price),
    oriPrice: yuan(sku.listPrice),
    prodCount: count,
    isChecked: isChecked ? 1 : 0,
    actualStock: sku.stock,
    isDelivery: sku.stock > 0,
    prodDisabled: false,
    stationId: 0,
    deliveryModeVO: { hasShopDelivery: true, hasUserPickUp: false, hasCityDelivery: false },
  };
}

function expiredRecord({ id, skuId, product }: CartLine & { product: Product }) {
  // The chosen sku may be gone from the product by now. The first one then lends its name and
  // properties, so the product needs at least one sku.
  const sku = product.skus.find((sku) => sku.id === skuId) ?? product.skus[0];
  return {
    basketId: id,
    prodId: product.id,
    prodName: product.name,
    skuName: skuNameOf(sku),
    properties: propertiesOf(sku),
    pic: product.pictures[0],
  };
}

/** The lines shop by shop, each shop where its newest line stands. */
function byShop<Line extends { product: Product }>(
  all: ReadonlyMap<string, Shop>,
  lines: readonly Line[],
): [Shop, Line[]][] {
  // A Set keeps the order of first insertion, so a shop stands where its first line does. Lines of
  // shops B, A, B give B with two lines, then A with one.
  const ids = new Set(lines.map(({ product }) => product.shopId));
  return [...ids].flatMap((id) => {
    // Lines whose shop isn't in the map drop out here, because flatMap flattens the empty array
    // away.
    const shop = all.get(id);
    return shop ? [[shop, lines.filter(({ product }) => product.shopId === id)]] : [];
  });
}

export const mallShopCart: Family = {
  digits: ['basketId', 'prodId', 'skuId', 'shopId'],
  endpoints: [
    get('/p/shopCart/info', 'user', ({ world, user }) => {
      const groups = byShop(world.get(shops), world.get(carts).of(user.id));
      const checked = groups.map(([shop, lines]) => {
        const goods = lines.reduce(
          (sum, line) => sum + (isBought(line) ? line.sku.price * line.count : 0),
          0,
        );
        // The reduction is worked out from one shop's bought goods, so what is bought in one shop
        // doesn't count towards the reduction of another.
        return { goods, reduction: totalsOf(shop, goods, null).reduction };
      });
      // Sums are made first and converted by yuan last. Goods of 5000 and 3000 with reductions of
      // 500 and 0 make 7500 to pay and 500 saved, before conversion.
      return {
        // The freight is the checkout's to say: here nobody knows yet where things go.
        finalMoney: yuan(checked.reduce((sum, { goods, reduction }) => sum + goods - reduction, 0)),
        totalReduceMoney: yuan(checked.reduce((sum, { reduction }) => sum + reduction, 0)),
        shopCarts: groups.map(([shop, lines]) => ({
          shopId: shop.id,
          shopName: shop.name,
          stationSearchVO: { sameCityDelivery: false, selfPickup: false, stationId: 0 },
          shopCartItemDiscounts: [{ unDelivery: false, shopCartItems: lines.map(lineRecord) }],
        })),
      };
    }),
    /** Answers how many of it are in the cart then. */
    post('/p/shopCart/changeItem', 'user', ({ world, user, body }) =>
      world
        .get(carts)
        .change(
          user.id,
          { productId: body.string('prodId'), skuId: body.string('skuId') },
          body.intValue('count'),
        ),
    ),
    get('/p/shopCart/expiryProdList', 'user', ({ world, user }) =>
      byShop(world.get(shops), world.get(carts).expired(user.id)).map(([shop, lines]) => ({
        shopId: shop.id,
        shopName: shop.name,
        trdShopCartItemDtoList: lines.map(expiredRecord),
      })),
    ),
    put('/p/shopCart/deleteItem', 'user', ({ world, user, wholeBody }) => {
      // The whole body is the list of ids. Anything but an array counts as an empty list and
      // removes nothing.
      const unwanted = Array.isArray(wholeBody) ? wholeBody.map((id) => jsonParseString(id)) : [];
      world.get(carts).remove(user.id, ({ id }) => unwanted.includes(id));
    }),
    del('/p/shopCart/cleanExpiryProdList', 'user', ({ world, user }) => {
      // The expired lines are collected before the removal and matched by id, so the other lines
      // of the cart stay.
      const expired = world.get(carts).expired(user.id);
      world.get(carts).remove(user.id, (line) => expired.some(({ id }) => id === line.id));
    }),
    post('/p/shopCart/checkItems', 'user', ({ world, user, wholeBody }) => {
      for (const item of Array.isArray(wholeBody) ? wholeBody : []) {
        // Object() turns null or a bare value into an object, so the reader gets one whatever the
        // item was.
        const line = new JsonObjectReader(Object(item));
        world.get(carts).check(user.id, line.string('basketId'), line.boolValue('isChecked'));
      }
    }),
  ],
};
