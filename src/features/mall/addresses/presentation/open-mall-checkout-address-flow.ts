import type { ScreenContext } from '@/router/screen-context';
import { MallAddressesRoute, MallEditAddressRoute } from '@/shared/routes/mall-routes';
import { addressListProvider } from '../data/address-list';

/** Has the user say where the order goes. Who has no address yet writes the first one. Ends when they are back. */
export async function openMallCheckoutAddressFlow(
  screen: ScreenContext,
  { forBuyNowSheet = false } = {},
): Promise<void> {
  // A list that can't be had shows by itself that it can't.
  const addresses = await screen.container.future(addressListProvider).catch(() => null);
  if (!screen.isShown) return;
  await screen.push(
    addresses?.length === 0
      ? MallEditAddressRoute.to({})
      : MallAddressesRoute.to({ selectForCheckout: true, selectForBuyNowSheet: forBuyNowSheet }),
  );
}
