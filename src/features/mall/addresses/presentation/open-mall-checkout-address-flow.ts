import type { ScreenContext } from '@/router/screen-context';
import { MallAddressesRoute, MallEditAddressRoute } from '@/shared/routes/mall-routes';
import { addressListProvider } from '../data/address-list';

/** Has the user say where the order goes. Who has no address yet writes the first one. Ends when they are back. */
export async function openMallCheckoutAddressFlow(
  screen: ScreenContext,
  { forBuyNowSheet = false } = {},
): Promise<void> {
  const { container } = screen;
  // Who has some needn't wait while they are read anew. A list that can't be had shows by itself that it can't.
  const isNew =
    !container.read(addressListProvider).data?.length &&
    (await container.future(addressListProvider).catch(() => null))?.length === 0;
  if (!screen.isOnTop) return;
  await screen.push(
    isNew
      ? MallEditAddressRoute.to({})
      : MallAddressesRoute.to({ selectForCheckout: true, selectForBuyNowSheet: forBuyNowSheet }),
  );
}
