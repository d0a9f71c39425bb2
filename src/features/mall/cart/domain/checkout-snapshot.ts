/*
 * Groups the bought lines by shop and station, with one delivery for each group.
 */
import { boughtOf, type MallShoppingCart } from '../../shop/domain/cart';
import {
  type MallCartCheckoutSnapshot,
  type MallOrderConfirmDelivery,
  shopKey,
} from '../../shop/domain/confirmation';

/** What of the cart is to be bought, and how each shop brings it. Null when nothing is. */
export function buildMallCartCheckoutSnapshot({ lines }: MallShoppingCart): MallCartCheckoutSnapshot | null {
  const bought = boughtOf(lines);
  const deliveries = new Map<string, MallOrderConfirmDelivery>();
  for (const { shopId, stationId, shopSameCityDelivery, cityDelivery } of bought) {
    const key = shopKey({ shopId, stationId });
    const before = deliveries.get(key)?.dvyType;
    const isWithinCity = shopSameCityDelivery && cityDelivery;
    // A later line overwrites its group's entry, so 4 has to be carried over: when b alone of a,
    // b, c can be brought, the group goes 2, 4, 4.
    const dvyType = stationId === '0' ? SENT : isWithinCity || before === WITHIN_CITY ? WITHIN_CITY : FETCHED;
    deliveries.set(key, { shopId, stationId, dvyType });
  }
  // An id of '0' is left out, and null follows when no other remains.
  const basketIds = bought.map(({ basketId }) => basketId).filter((id) => id !== '0');
  return basketIds.length > 0 ? { basketIds, deliveries: [...deliveries.values()] } : null;
}

const SENT = 1;
const FETCHED = 2;
const WITHIN_CITY = 4;
