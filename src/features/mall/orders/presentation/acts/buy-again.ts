/*
 * Starts a new checkout from the first usable line of an old order. It reads the order, then the
 * product as it is now, builds a draft from both, settles the address and at last pushes the
 * checkout page. Each step needs the one before it, and a line, product or draft that is missing
 * ends the act with a message.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MallSubmitOrderRoute } from '@/shared/routes/mall-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { addressListProvider } from '../../../addresses/data/address-list';
import { chosenAddressIdProvider } from '../../../addresses/data/checkout-address';
import { isProductGone } from '../../../goods/data/goods-repository';
import { isOnSale } from '../../../goods/domain/product-choice';
import { mallProductDetailProvider } from '../../../goods/presentation/product/mall-product-detail-provider';
import { openCheckout } from '../../../shop/domain/open-checkout';
import type { MallOrderDetail } from '../../../shop/domain/order';
import { readForAct } from '../../../shop/presentation/read-for-act';
import { mallOrderDetailProvider } from '../../data/mall-order-detail-provider';
import { buildRebuyDraft, rebuyLineOf, resolveRebuyAddress } from '../../domain/rebuy';
import { nothingYet } from './nothing-yet';

/** Leads to a checkout with what was bought first in an order. Ends when the user is back. */
export async function buyAgain(screen: ScreenContext, orderNumber: string): Promise<void> {
  const { container } = screen;
  const order = await readForAct(screen, mallOrderDetailProvider(orderNumber));
  const line = rebuyLineOf(order);
  if (!line) return nothingYet(screen);
  // A product that is gone becomes null and ends in the message for a failed load below. Other
  // errors are thrown on to the caller.
  const product = await readForAct(screen, mallProductDetailProvider(line.prodId.trim())).catch((error) => {
    if (isProductGone(error)) return null;
    throw error;
  });
  // The user may have left while the product was loading, so the toast appears only if the screen
  // is still shown. The void makes the result undefined, which lets the callers return it
  // directly.
  const fail = (words: string) => void (screen.isShown && MvToast.show(screen, words, { type: 'error' }));
  if (product && !isOnSale(product)) return fail(pick('商品已下架', 'Product unavailable'));
  const goods = product && buildRebuyDraft(order, line, product);
  if (!goods) return fail(pick('商品详情加载失败', 'Failed to load product'));
  // Awaited before the checkout opens, so that the address is already settled there.
  await chooseAddress(screen, order);
  // Checked after the last wait: if something else has come to lie on top meanwhile, no checkout
  // is pushed over it.
  if (screen.isOnTop) await screen.push(MallSubmitOrderRoute.to({}, openCheckout(container, { goods })));
}

/** Where the order went before, unless the user has chosen an address themselves. */
async function chooseAddress(screen: ScreenContext, order: MallOrderDetail): Promise<void> {
  const { container } = screen;
  const addresses = await readForAct(screen, addressListProvider);
  const chosen = container.read(chosenAddressIdProvider);
  // A choice counts only while its address is still in the list; a stale id is replaced.
  if (addresses.some(({ addrId }) => addrId === chosen)) return;
  const address = resolveRebuyAddress(addresses, order);
  // Without stored addresses there is none to choose, and the checkout opens all the same.
  if (address) container.handle(chosenAddressIdProvider).choose(address.addrId);
}
